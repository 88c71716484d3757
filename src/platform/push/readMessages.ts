import type { PushMessage } from './types';

/** Reads server-sent events until the service ends the stream. `onSign` is called whenever data arrives. */
export async function readMessages(
  stream: ReadableStream<Uint8Array>,
  onMessage: (message: PushMessage) => void,
  onSign: () => void,
) {
  const reader = stream.getReader();
  const decoder = new TextDecoder();
  let rest = '';
  for (;;) {
    const { done, value } = await reader.read();
    if (done) return;
    onSign();
    const lines = (rest + decoder.decode(value, { stream: true })).split(/\r?\n/);
    rest = lines.pop() ?? '';
    for (const line of lines) {
      if (!line.startsWith('data:')) continue;
      const message = readMessage(line.slice(5));
      if (message) onMessage(message);
    }
  }
}

function readMessage(text: string): PushMessage | undefined {
  try {
    const message = JSON.parse(text) as PushMessage;
    return message?.data && typeof message.data === 'object' ? message : undefined;
  } catch {
    return undefined;
  }
}
