/*
 * Sends image actions through the whole root reducer and compares the lists before and after,
 * which also shows that earlier states stay unchanged.
 */
import { expect, test } from 'vitest';
import { initPropsOf } from './initProps';
import { rwRootReducer } from './rwRootReducer';

test('images of a line item are added to a new list, and deleted by their places in the list before', () => {
  const reducer = rwRootReducer(initPropsOf({ id: 'order', orderId: 1 }, { intId: 7 }, true));
  // 'ADD' gives `ADD_IMAGES_TO_LINE_ITEM`, 'DELETE' gives `DELETE_IMAGES_FROM_LINE_ITEM`.
  const change = (state: ReturnType<typeof reducer>, type: string, payload: object) =>
    reducer(state, { type: `${type}_IMAGES_${type === 'ADD' ? 'TO' : 'FROM'}_LINE_ITEM`, payload } as never);
  const start = reducer(undefined, { type: 'start' });
  const images = (state: typeof start) => state.LineItemReducer.lineItems.Steps?.capturedImages;

  const filled = ['a', 'b', 'c', 'd'].reduce(
    (state, image) => change(state, 'ADD', { lineItem: 'Steps', image }),
    start,
  );
  // Places 0 and 2 are a and c. Removing one after the other would take a and then d.
  const fewer = change(filled, 'DELETE', { lineItem: 'Steps', imageIndexArray: [0, 2] });
  expect([images(start), images(filled), images(fewer)]).toEqual([[], ['a', 'b', 'c', 'd'], ['b', 'd']]);
  // Neither name is an item, though every object inherits `constructor`. The very same state must
  // come back.
  for (const lineItem of ['Roof', 'constructor'])
    expect(change(fewer, 'ADD', { lineItem, image: 'x' })).toBe(fewer);
});
