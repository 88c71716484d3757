import { logError } from '@/foundation/logger';
import { getCompanyKey } from '@/foundation/storage/sessionGetters';
import { INSPECTION_SEARCH_CUSTOM_LIST } from '@/foundation/storage/storageKeys';
import { jobQueue } from '@/platform/jobQueue';
import { keyValue } from '@/platform/keyValue';

/** A saved choice of inspectors. Its name tells it from the user's other lists. */
export interface CustomListEntry {
  userIds: readonly number[];
  customListName: string;
}

/** The picker's entry for a list that is not saved yet. */
export const NEW_CUSTOM_LIST: CustomListEntry = { userIds: [], customListName: 'New Custom List' };

/** Why a list can't have this name; undefined when it can. */
export function nameRefusal(name: string, others: readonly CustomListEntry[]): string | undefined {
  if (!name) return 'Please enter a name.';
  if (name === NEW_CUSTOM_LIST.customListName) return 'This name is reserved. Please choose another one.';
  const isTaken = others.some(({ customListName }) => customListName === name);
  return isTaken ? 'Another list has this name. Please choose another one.' : undefined;
}

// Not by `getObjectData`, which gives null for a failed read: the next save would then delete all lists.
async function readAll(): Promise<Record<string, CustomListEntry[] | undefined>> {
  const stored = await keyValue.get(INSPECTION_SEARCH_CUSTOM_LIST);
  try {
    return stored === null ? {} : { ...JSON.parse(stored).state.savedCustomList };
  } catch (error) {
    // A rejection would come at every later read, and no list could be saved again.
    logError(`The saved custom lists are damaged: ${error}`);
    return {};
  }
}

const inOrder = jobQueue();

const inTurn = <Result>(name: string, work: () => Promise<Result>): Promise<Result> =>
  inOrder(work).catch((error) => {
    logError(`in ${name}: ${error}`);
    throw error;
  });

type Change = (lists: CustomListEntry[]) => CustomListEntry[];

/**
 * Reads a user's lists, and changes them with `change`. The key includes the company, since user ids are unique only
 * within one. Lists without a company were saved by an older version of the app.
 */
async function access(userId: number, change?: Change): Promise<CustomListEntry[]> {
  const key = `${await getCompanyKey()}/${userId}`;
  const { [userId]: older, ...all } = await readAll();
  const stored = all[key] ?? older ?? [];
  const lists = change ? change(stored) : stored;
  if (change || older) {
    const state = { savedCustomList: { ...all, [key]: lists } };
    await keyValue.set(INSPECTION_SEARCH_CUSTOM_LIST, JSON.stringify({ state, version: 1 }));
  }
  return lists;
}

/** The lists that the user keeps on this device. They outlive a log-out. */
export const readCustomLists = (userId: number): Promise<CustomListEntry[]> =>
  inTurn('readCustomLists', () => access(userId));

/** Gives the user's lists once the change is stored. */
export const changeCustomLists = (userId: number, change: Change): Promise<CustomListEntry[]> =>
  inTurn('changeCustomLists', () => access(userId, change));
