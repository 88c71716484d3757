import type { WritePart } from './types';

export interface Part {
  position: number;
  data: Uint8Array<ArrayBuffer>;
}

/** The worker's answer to a part: the error, or null when it was written. */
export type Answer = { name: string; message: string } | null;

interface Writable {
  write: WritePart;
  /** Resolves when all parts are stored. */
  close(): Promise<void>;
  /** Closes a file that will not be completed. */
  abort(): Promise<void>;
}

let loading: Promise<Worker> | undefined;

function loadWorker(): Promise<Worker> {
  loading ??= new Promise((resolve, reject) => {
    const worker = new Worker(new URL('./fileWriter.worker', window.location.href));
    worker.onmessage = () => resolve(worker);
    worker.onerror = ({ message }) => reject(new Error(`Files can not be written: ${message}`));
  });
  loading.catch(() => {
    loading = undefined;
  });
  return loading;
}

async function openInWorker(name: string): Promise<Writable> {
  const worker = await loadWorker();
  const { port1: port, port2 } = new MessageChannel();
  worker.postMessage(name, [port2]);
  const send = (part: Part | null) =>
    new Promise<void>((resolve, reject) => {
      port.onmessage = ({ data: failure }: MessageEvent<Answer>) =>
        failure ? reject(new DOMException(failure.message, failure.name)) : resolve();
      port.postMessage(part);
    });
  return {
    write: (position, data) => send({ position, data }),
    async close() {
      await send(null);
      port.close();
    },
    abort: () => send(null).finally(() => port.close()),
  };
}

/** For a new file in the temporary folder. In Safari before version 26 only a worker can write files. */
export async function openWritable(file: FileSystemFileHandle): Promise<Writable> {
  if (!('createWritable' in file)) return openInWorker((file as FileSystemFileHandle).name);
  const stream = await file.createWritable();
  return {
    write: (position, data) => stream.write({ type: 'write', position, data }),
    close: () => stream.close(),
    abort: () => stream.abort(),
  };
}
