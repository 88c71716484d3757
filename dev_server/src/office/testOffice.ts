/** For tests: the services with one company's users and price list, and the owner logged in. */
import type { Clock, Record_ } from '../contract.ts';
import { createServices } from '../server.ts';
import { issueTokens } from '../tokens.ts';

export const company = 'harborview';

export function openOffice(moment = '2026-05-14 10:00:00') {
  let now = moment;
  const clock: Clock = {
    now: () => now,
    set: (next) => {
      now = next ?? moment;
    },
  };
  const { store, handle } = createServices({ clock, scenario: 'empty' });
  const one = (entity: string, where: Record_) => {
    const found = store.find(entity, company, where);
    if (!found) throw new Error(`No ${entity} like ${JSON.stringify(where)}`);
    return found;
  };
  const user = one('user', { email: 'owner@example.com' });
  const token = issueTokens(store, company, user, clock).access_token;

  const send = async (method: string, path: string, body?: Record_ | FormData) => {
    const form = body instanceof FormData;
    const response = await handle(
      new Request(`http://127.0.0.1/office/${company}/api${path}`, {
        method,
        headers: { authorization: `Bearer ${token}`, ...(!form && { 'content-type': 'application/json' }) },
        ...(body && { body: form ? body : JSON.stringify(body) }),
      }),
    );
    if (response.status !== 200)
      throw new Error(`${method} ${path}: ${response.status} ${await response.text()}`);
    return response.json();
  };
  return { store, clock, user, one, send };
}

export type Office = ReturnType<typeof openOffice>;
