import { expect, it, vi } from 'vitest';
import { openPhone } from '../../../tests/support/phone';
import { canUserAccessContacts } from './rights';

it("reads from the phone's copy whether the user may see contacts: only the number 1 says so", async () => {
  const phone = await openPhone();
  vi.spyOn(console, 'log').mockImplementation(() => {});
  for (const [flag, expected] of [
    ['1', true],
    ['true', false],
    ['"1"', false],
  ]) {
    await phone.rows('UPDATE User SET privileges = ?', `{"CLIENT_AGENT_LIST_ACCESS":${flag}}`);
    expect(await canUserAccessContacts(), String(flag)).toBe(expected);
  }
  await phone.rows('DELETE FROM User');
  expect(await canUserAccessContacts()).toBe(false);
  await phone.close();
});
