interface ErrorUtils {
  getGlobalHandler(): (error: unknown, isFatal?: boolean) => void;
  setGlobalHandler(handler: (error: unknown, isFatal?: boolean) => void): void;
}

interface Engine {
  enablePromiseRejectionTracker?(options: {
    allRejections: boolean;
    onUnhandled(id: number, error: unknown): void;
  }): void;
}

export function onUnhandledError(listener: (error: unknown) => void) {
  const { ErrorUtils, HermesInternal } = globalThis as { ErrorUtils?: ErrorUtils; HermesInternal?: Engine };
  const before = ErrorUtils?.getGlobalHandler();
  ErrorUtils?.setGlobalHandler((error, isFatal) => {
    listener(error);
    before?.(error, isFatal);
  });
  // in development React Native shows them itself
  if (!__DEV__)
    HermesInternal?.enablePromiseRejectionTracker?.({
      allRejections: true,
      onUnhandled: (_, error) => listener(error),
    });
}
