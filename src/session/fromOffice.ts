import { fetchUser } from './storedSession';

const isWord = (status: unknown) => ['success', 'error'].includes(String(status).toLowerCase());

/**
 * The `read` of a write that the office may answer with any JSON. Rejects an answer that a gateway may have given in
 * its place: one that wants a log-in answers every request so, with status 200.
 */
// biome-ignore lint/suspicious/noExplicitAny: the caller's type holds
export async function fromOffice(answer: any): Promise<any> {
  const { id, status, error, errors } = answer ?? {};
  if (id || isWord(status) || error || errors) return answer;
  const user = await fetchUser().catch(() => undefined);
  if (user?.id) return answer;
  throw new Error('The answer may not be that of the office');
}
