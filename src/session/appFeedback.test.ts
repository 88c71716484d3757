import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { dayjs } from '@/foundation/format/dates';
import { initializeFirebaseConfig } from '@/foundation/office/remoteConfig';
import { getObjectData, removeSetItem, setData, setObjectData } from '@/foundation/storage/keyValueStorage';
import * as keys from '@/foundation/storage/storageKeys';
import * as feedback from './appFeedback';

const stored = () =>
  getObjectData<{ appStatistics: feedback.AppStatistics }>(keys.APP_FEEDBACK_ASYNC_STORAGE_NAME);
const at = (time: string) => vi.setSystemTime(dayjs(time).toDate());

beforeEach(async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  at('2026-01-12 10:00');
  await initializeFirebaseConfig().catch(() => {});
  setData(keys.COMPANY_KEY, 'harborview');
  setObjectData(keys.USER_IS_INSPECTOR, true);
});
afterEach(async () => {
  vi.useRealTimers();
  for (const key of [
    keys.APP_FEEDBACK_ASYNC_STORAGE_NAME,
    keys.APP_FEEDBACK_START_APP_TIME,
    keys.APP_FEEDBACK_END_APP_TIME,
    keys.COMPANY_KEY,
    keys.USER_IS_INSPECTOR,
  ])
    await removeSetItem(key);
});

const day = dayjs('2026-01-31');
const days = (count: number, use: object) =>
  Object.fromEntries(Array.from({ length: count }, (_, index) => [`2026-01-0${index + 1}`, use]));

it.each([
  ['three days with an order created on two', { ...days(2, { orderCreated: 1 }), x: {} }, {}, true],
  ['two edits and ten views', { x: { orderEdited: 2, orderViews: 10 } }, {}, false],
  ['eleven views', { x: { orderViews: 11 } }, {}, true],
  ['four days with five minutes', days(4, { avgTime: 75, orderCreated: 9 }), {}, false],
  ['four days with six minutes', days(4, { avgTime: 90 }), {}, true],
  ['an answer 30 days ago', days(4, { avgTime: 90 }), { date: '2026-01-01' }, false],
  ['an answer 31 days ago', days(4, { avgTime: 90 }), { date: '2025-12-31' }, true],
])('%s: the question may be asked: %s', (_, lastUsed, prompted, isDue) => {
  expect(feedback.isReviewDue({ lastUsed, prompted }, 30, day)).toBe(isDue);
});

it('counts what happens at the same time, and the time in the app', async () => {
  setObjectData(keys.APP_FEEDBACK_START_APP_TIME, '2026-01-12 09:00:00');
  setObjectData(keys.APP_FEEDBACK_END_APP_TIME, '2026-01-12 09:01:30');
  await Promise.all([
    feedback.appFeedbackOrderCreated(),
    feedback.appFeedbackOrderViewed(),
    feedback.appFeedbackStoreTime(),
    feedback.appFeedbackOrderCreated(),
  ]);
  expect((await stored())?.appStatistics.lastUsed).toEqual({
    '2026-01-12': { orderCreated: 2, orderViews: 1, avgTime: 90 },
  });
});

it('asks an inspector once, then counts afresh', async () => {
  await feedback.appFeedbackOrderCreated();
  expect(await feedback.appFeedbackDisplayReview()).toBe(false);
  void feedback.appFeedbackOrderCreated();
  expect(await feedback.appFeedbackDisplayReview()).toBe(true);

  setObjectData(keys.USER_IS_INSPECTOR, false);
  expect(await feedback.appFeedbackDisplayReview()).toBe(false);

  await feedback.appFeedbackDisplayedReview(true);
  expect(await stored()).toEqual({
    appStatistics: { lastUsed: {}, prompted: { isPrompted: true, date: '2026-01-12' } },
  });
});

it('keeps ten days and whatever else the document holds', async () => {
  const lastUsed = { '2026-01-02': {}, '2026-01-03': {}, '2026-01-12': {} };
  setObjectData(keys.APP_FEEDBACK_ASYNC_STORAGE_NAME, {
    version: 2,
    appStatistics: { lastUsed, prompted: {} },
  });
  await feedback.appFeedbackRemoveExtraData();
  expect(await stored()).toEqual({
    version: 2,
    appStatistics: { lastUsed: { '2026-01-03': {}, '2026-01-12': {} }, prompted: {} },
  });
});
