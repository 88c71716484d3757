/** The text of an answer. `hear` is called for each piece of it that arrives. */
export async function readText(response: Response, hear: () => void): Promise<string> {
  hear();
  const reader = response.body?.getReader();
  if (!reader) return response.text();
  const decoder = new TextDecoder();
  let text = '';
  for (let piece = await reader.read(); !piece.done; piece = await reader.read()) {
    hear();
    text += decoder.decode(piece.value, { stream: true });
  }
  return text + decoder.decode();
}
