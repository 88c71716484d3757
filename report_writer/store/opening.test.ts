/*
 * Runs openings of the report writer against their real store, with `Caller` mocked where an
 * answer has to come late or empty. Each test opens through `open`, acts, and closes the opening
 * itself, because `close` ends the subscriptions and the idle timer and clears the stored keys.
 * State is read straight from the reducers, so the tests show what reaches the store and when.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { currentNotices } from '@/platform/notices';
import { GUID, SHINGLES } from '../../tests/support/sampleReport';
import { phoneWithReport } from '../../tests/support/storedReport';
import * as caller from '../api/caller';
import { changeLine } from '../document/change';
import { findLine } from '../document/find';
import { rwStorage } from '../foundation/rwStorage';
import { setWorkMode } from '../foundation/workMode';
import { editDocument } from '../reports/documents';
import { CheckMasterTemplatesList, MasterTemplateList } from './actions';
import { initPropsOf } from './initProps';
import { openReport, showStoredReport } from './opening';

/**
 * `intId` ends up under `USER_DATA_ID`, which lets a test tell whose opening stored it.
 */
const open = (id: string, intId = 7) => openReport(initPropsOf({ id, orderId: 1 }, { intId }, true));
const rename = (prompt: string) =>
  editDocument(
    GUID,
    changeLine(SHINGLES, (line) => ({ ...line, prompt })),
  );

afterEach(() => void vi.useRealTimers());

test('the store shows an edit before the call returns, and follows the work mode', async () => {
  await phoneWithReport();
  const { store, close } = open(GUID);
  await showStoredReport(store);
  const saved = rename('Tiles');
  // Not awaited yet: `onDocument` must dispatch the edit at once, not after it is saved.
  expect(findLine(store.getState().MainReducer.report!, SHINGLES)?.prompt).toBe('Tiles');
  await saved;
  setWorkMode(false);
  expect(store.getState().CommonReducer.networkCheckRes.isNetworkStatus).toBe(false);
  close();
});

test('a late exit and a late edit of one order leave the next opening alone', async () => {
  await phoneWithReport();
  const first = open(GUID);
  const second = open('another order', 8);
  // The second opening owns the keys by now, so this exit must remove neither: `getWorkingGuid()`
  // still gives a guid.
  first.close();
  await rename('Tiles');
  expect(second.store.getState().MainReducer.report).toBeUndefined();
  expect(await rwStorage.getItem('WORKING_GUID')).toBe('another order');
  expect(await rwStorage.getItem('USER_DATA_ID')).toBe(8);
  second.close();
  // With no report open any more, the last exit removes both keys.
  expect([await rwStorage.getItem('WORKING_GUID'), await rwStorage.getItem('USER_DATA_ID')]).toEqual([
    null,
    null,
  ]);
});

test('of two requests only the later is answered, and none after the exit', async () => {
  // Filled in the order of the calls: 0 and 1 are two requests of one type, 2 is the list.
  const answers: ((data: string) => void)[] = [];
  vi.spyOn(caller, 'Caller').mockImplementation(
    () =>
      new Promise((resolve) =>
        answers.push((data) => resolve({ status: 200, nextSince: '', data: { data } as never })),
      ),
  );
  const { store, close } = open(GUID);
  store.dispatch(CheckMasterTemplatesList({ guid: GUID }));
  store.dispatch(CheckMasterTemplatesList({ guid: GUID }));
  store.dispatch(MasterTemplateList());
  // Answered in reverse. 'first' arrives last but fails the `newest` check in `run`, so it can't
  // overwrite 'second'.
  answers[1]?.('second');
  answers[0]?.('first');
  await vi.waitUntil(() => store.getState().AnswerReducer.masterTemplate);
  close();
  // This is still the newest of its type, so only the cleared working guid keeps it out.
  answers[2]?.('late');
  // Gives the late answer's promise callbacks time to run; otherwise the checks could pass too
  // early.
  await new Promise((resolve) => setImmediate(resolve));
  expect(store.getState().AnswerReducer).toEqual({ masterTemplate: { data: 'second' } });
  expect(JSON.stringify(currentNotices())).not.toContain('Template Found.');
});

test('an empty list of templates is not announced as found', async () => {
  vi.spyOn(caller, 'Caller').mockResolvedValue({ status: 200, nextSince: '', data: { data: [] } as never });
  const { store, close } = open(GUID);
  store.dispatch(MasterTemplateList());
  await vi.waitUntil(() => store.getState().AnswerReducer.masterTemplateList);
  close();
  // The request succeeded, but an empty array selects the second toast.
  expect(JSON.stringify(currentNotices())).toContain('Templates not found.');
});

test('live updates stop once after 30 s without interaction, and go on with the next', () => {
  // Must come before `open`, which starts the idle watch.
  vi.useFakeTimers();
  const { store, handleInteraction, close } = open(GUID);
  const flags: boolean[] = [];
  // Runs after every dispatch, so a repeated stop would show as a second `false`.
  store.subscribe(() => flags.push(store.getState().CommonReducer.fetchLiveUpdates));
  vi.advanceTimersByTime(29_000);
  handleInteraction();
  vi.advanceTimersByTime(29_000);
  // 58 s have passed, but the interaction at 29 s restarted the 30 s.
  expect(flags).toEqual([]);
  vi.advanceTimersByTime(300_000);
  handleInteraction();
  close();
  vi.advanceTimersByTime(300_000);
  expect(flags).toEqual([false, true]);
});
