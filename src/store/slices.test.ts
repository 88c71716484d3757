import { expect, it } from 'vitest';
import { displayLoader, setParams } from '@/foundation/actions';
import * as cache from '@/store/calendar/cacheSlice';
import * as drafts from '@/store/orders/drafts/draftSlices';
import { createStore } from './createStore';
import * as slices from './slices';

it('writes a step as a whole and clears a draft of everything that a flow added', () => {
  const { dispatch, getState } = createStore();
  const empty = getState();

  // the answers of one edited order must not reach the next
  dispatch(drafts.editOrder({ orderStep: 'OCCUPIED', data: { id: '1', title: 'Yes' } }));
  dispatch(drafts.editOrder({ orderStep: 'PAC_COMPANY', data: { name: 'First Title' } }));
  dispatch(drafts.editOrder({ orderStep: 'PAC_ORDER', data: { isSigned: true } }));
  dispatch(drafts.editOrder({ orderStep: 'PROPERTY_INFO', data: { yearBuilt: '1990', sqft: '900' } }));
  dispatch(drafts.editOrder({ orderStep: 'PROPERTY_INFO', data: { sqft: '1,000' } }));
  expect(getState().editOrder.filledData.PROPERTY_INFO).toEqual({ sqft: '1,000' });
  expect(getState().createOrder).toBe(empty.createOrder);
  dispatch(drafts.editOrderClear());
  expect(getState().editOrder).toEqual(empty.editOrder);

  dispatch(drafts.createOtherEvent({ orderStep: 'EDIT_SETTINGS', data: { isEdit: true } }));
  dispatch(drafts.createOtherEventClear());
  expect(getState().createOtherEvent).toEqual(empty.createOtherEvent);
});

it('keeps flags apart; the loader is one of its own, which the last call decides', () => {
  const { dispatch, getState } = createStore();
  dispatch(setParams({ label: 'manualSync', value: 'true' }));
  dispatch(setParams({ label: 'isSyncingCompletedUrlPercentage', value: 0 }));
  const { params } = getState().params;
  expect(
    ['manualSync', 'isSyncingCompletedUrlPercentage', 'isSyncing'].map((label) =>
      slices.getParamValue(params, label),
    ),
  ).toEqual(['true', '', '']);

  for (const shown of [true, true, false]) dispatch(displayLoader(shown));
  expect(getState().loader.isLoading).toBe(false);
});

it('unsets what a new record of the same kind lacks', () => {
  const { dispatch, getState } = createStore();
  dispatch(slices.setMessage({ reference: 'editEvent', success: true, message: 'Done' }));
  dispatch(slices.setMessage({ reference: 'editRadon' }));
  expect(getState().message).toEqual({ reference: 'editRadon' });
});

it('deletes cached entries by a part of their key, in their own bucket', () => {
  const { dispatch, getState } = createStore();
  const keys = (type: keyof cache.CacheState['cachedData']) =>
    Object.keys(getState().cacheData.cachedData[type]);
  for (const id of ['12', '112', '13', '1234']) {
    dispatch(cache.createInspectionCache({ id } as never));
    dispatch(cache.createInspectionPACCache({ id, pac: [] }));
  }
  dispatch(cache.deleteInspectionCache('12'));
  expect(keys('CACHE_INSPECTION')).toEqual(['13']);
  expect(keys('CACHE_INSPECTION_PAC')).toHaveLength(4);

  for (const date of ['2024-05-01', '2024-05-02']) dispatch(cache.createCalendarEventCache({ date }));
  dispatch(cache.deleteCalendarEventCache('2024-05-01'));
  expect(keys('CACHE_CALENDAR_EVENTS')).toEqual(['2024-05-02']);
});
