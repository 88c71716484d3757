/** The file as it arrives. Throws when the server refuses it. */
export async function openDownload(
  url: string,
  onProgress?: (written: number, expected: number) => void,
  signal?: AbortSignal,
): Promise<ReadableStream<Uint8Array<ArrayBuffer>>> {
  const answer = await fetch(url, { signal });
  if (!answer.ok || !answer.body) throw new Error(`The server answered with status ${answer.status}`);
  const expected = Number(answer.headers.get('content-length') ?? 0);
  let written = 0;
  return answer.body.pipeThrough(
    new TransformStream<Uint8Array<ArrayBuffer>, Uint8Array<ArrayBuffer>>({
      transform(chunk, controller) {
        written += chunk.length;
        controller.enqueue(chunk);
        onProgress?.(written, expected);
      },
    }),
  );
}
