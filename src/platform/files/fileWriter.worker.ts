import type { Answer, Part } from './openWritable';

/** TypeScript's types for pages lack it: only workers have it. */
interface AccessHandle {
  write(data: Uint8Array, options: { at: number }): number;
  flush(): void;
  close(): void;
}

async function open(name: string): Promise<AccessHandle> {
  const folder = await (await navigator.storage.getDirectory()).getDirectoryHandle('temporary');
  const file = (await folder.getFileHandle(name)) as FileSystemFileHandle & {
    createSyncAccessHandle(): Promise<AccessHandle>;
  };
  return file.createSyncAccessHandle();
}

// Each message opens one file and brings a port for it. The port receives the file's parts, then null to close it, and
// sends an `Answer` to each.
addEventListener('message', ({ data: name, ports }: MessageEvent<string>) => {
  const port = ports[0]!;
  let file: AccessHandle | undefined;
  const carryOut = async (part: Part | null) => {
    if (part) {
      file ??= await open(name);
      const written = file.write(part.data, { at: part.position });
      if (written < part.data.length) throw new DOMException('The storage is full', 'QuotaExceededError');
    } else {
      try {
        file?.flush();
      } finally {
        file?.close();
      }
    }
  };
  port.onmessage = ({ data }) => {
    const answer = (failure: Answer) => port.postMessage(failure);
    carryOut(data).then(
      () => answer(null),
      (error) => answer({ name: error.name, message: error.message }),
    );
  };
});
postMessage('ready');
