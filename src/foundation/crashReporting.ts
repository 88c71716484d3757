import { crash } from '@/platform/telemetry';

/** Records a caught error with its name, message and stack. */
export function reportCrashlyticsError(error: unknown): void {
  try {
    const { name, message, stack } = error instanceof Error ? error : new Error(String(error));
    crash.setAttributes({ name, message, stack: stack ?? '' });
    crash.record(error);
  } catch (failure) {
    crash.record(failure);
  }
}
