import { settings } from '../settings';

export async function ping(signal: AbortSignal) {
  const response = await fetch(settings.ping, { cache: 'no-store', signal });
  if (!response.ok) throw new Error(`The ping answers with status ${response.status}`);
}
