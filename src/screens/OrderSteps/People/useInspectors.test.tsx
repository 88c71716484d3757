import { act, renderHook } from '@testing-library/react';
import { Provider } from 'react-redux';
import { expect, it, vi } from 'vitest';
import { currentNotices, pressAlertButton } from '@/platform/notices';
import type { OfficeUser } from '@/session/records';
import { createStore } from '@/store/createStore';
import { onFetchUsers, onUser } from '@/store/slices';
import { useInspectorCheck } from './useInspectors';

const office = { id: 'office', isInspector: false };
const anna = { id: 'anna', isInspector: true };

const phone = vi.hoisted(() => ({ users: [] as object[] }));
vi.mock('@/session/optionLists', () => ({ fetchUsersFromLocal: async () => phone.users }));

async function check(user: object, users: object[], chosen = {}, onPhone: object[] = []) {
  phone.users = onPhone;
  const store = createStore();
  store.dispatch(onUser(user));
  store.dispatch(onFetchUsers(users as OfficeUser[]));
  const { result } = await act(async () =>
    renderHook(useInspectorCheck, {
      wrapper: ({ children }) => <Provider store={store}>{children}</Provider>,
    }),
  );
  const mayGoOn = result.current(chosen);
  const { alert } = currentNotices();
  if (alert) pressAlertButton(alert.buttons[0]!);
  return mayGoOn || alert?.title;
}

it('who does not inspect is asked for an inspector, unless the company is known to have none', async () => {
  const asks = 'Please choose an inspector';
  expect(await check(office, [office, anna])).toBe(asks);
  expect(await check(office, [], {}, [office, anna])).toBe(asks);
  expect(await check(office, [office, anna], anna)).toBe(true);
  expect(await check(anna, [office, anna])).toBe(true);
  expect(await check(office, [office])).toBe(true);
  // no list could be read
  expect(await check(office, [])).toBe(asks);
});
