import { useEffect, useEffectEvent, useState } from 'react';
import { readFile } from './pieces';
import type { Bridge } from './types';

/** Reads the file to edit. `open` turns its content into the object that the editor works on. */
export function useOpened<Opened extends { close(): void }>(
  bridge: Bridge,
  file: string,
  open: (content: Blob) => Promise<Opened>,
) {
  const [state, setState] = useState<{ opened?: Opened; share?: number; hasFailed?: boolean }>({});
  const read = useEffectEvent((path: string) =>
    readFile(bridge, path, (share) => setState((now) => ({ ...now, share }))).then(open),
  );
  const fail = useEffectEvent((error: unknown) => {
    setState({ hasFailed: true });
    void bridge.reportFailure('Edit failed.', `The file could not be opened: ${error}`);
  });

  useEffect(() => {
    let isWanted = true;
    const reading = read(file);
    reading.then(
      (opened) => isWanted && setState({ opened }),
      (error) => isWanted && fail(error),
    );
    return () => {
      isWanted = false;
      reading.then((opened) => opened.close()).catch(() => {});
    };
  }, [file]);

  return state;
}
