import { beforeEach, expect, it, vi } from 'vitest';
import { setData } from '@/foundation/storage/keyValueStorage';
import { COMPANY_KEY } from '@/foundation/storage/storageKeys';
import { keyValue } from '@/platform/keyValue';
import { quiet } from '../../../tests/support/phone';
import { changeCustomLists, nameRefusal, readCustomLists } from './customLists';

const list = (customListName: string) => ({ userIds: [3, 1], customListName });
const add = (userId: number, name: string) => changeCustomLists(userId, (lists) => [...lists, list(name)]);

beforeEach(() => {
  quiet();
  setData(COMPANY_KEY, 'north');
});

it('loses no list to saves at once, nor to a failed read', async () => {
  await Promise.all([add(1, 'North'), add(2, 'North'), add(1, 'South')]);
  vi.spyOn(keyValue, 'get').mockRejectedValueOnce(new Error('busy'));
  await expect(add(1, 'West')).rejects.toThrow();

  expect(await readCustomLists(2)).toEqual([list('North')]);
  expect(JSON.parse((await keyValue.get('inspectionSearchCustomList')) ?? '')).toEqual({
    state: { savedCustomList: { 'north/1': [list('North'), list('South')], 'north/2': [list('North')] } },
    version: 1,
  });
});

it('shows the lists of one company to its own user only, also those saved without a company', async () => {
  const state = { savedCustomList: { 7: [list('West')] } };
  await keyValue.set('inspectionSearchCustomList', JSON.stringify({ state, version: 1 }));
  expect(await readCustomLists(7)).toEqual([list('West')]);
  setData(COMPANY_KEY, 'south');
  expect(await readCustomLists(7)).toEqual([]);
  await add(7, 'East');
  setData(COMPANY_KEY, 'north');
  expect(await readCustomLists(7)).toEqual([list('West')]);
});

it('saves again after the stored text was damaged', async () => {
  await keyValue.set('inspectionSearchCustomList', '{"state":{"savedCu');
  expect(await add(1, 'West')).toEqual([list('West')]);
});

it('refuses a name that would not tell the list from the others', () => {
  const isRefused = (name: string) => Boolean(nameRefusal(name, [list('North')]));
  expect(['', 'North', 'New Custom List', 'South'].map(isRefused)).toEqual([true, true, true, false]);
});
