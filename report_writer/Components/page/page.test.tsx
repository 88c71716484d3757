/*
 * Checks the header's dots against a small sample report, and the swipe handlers through a
 * rendered view that receives touch events. The swipe test counts calls on two mocks at module
 * level that are not reset in between, so its second expectation builds on the first.
 */
import { fireEvent, render, screen } from '@testing-library/react';
import { View } from 'react-native';
import { expect, test, vi } from 'vitest';
import { category, line, reportOf, template } from '../../../tests/support/sampleReport';
import { headerDots } from './headerDots';
import { useSwipe } from './useSwipe';

test("the dots are the live indicators of a category and its lines, once each, in the list's order", () => {
  const lines = [
    line('Shingles', { inspector_flagging_guids: ['red', 'blue', 'deleted'] }),
    line('Gone', { inspector_flagging_guids: ['green'], is_deleted: 1 }),
  ];
  const report = reportOf(
    [template('Home', [category('Roof', lines, { inspector_flagging_guids: ['red'] })])],
    {
      inspectorFlagList: ['blue', 'green', 'red', 'deleted'].map((guid) => ({
        guid,
        name: guid,
        color_code: guid,
        is_deleted: Number(guid === 'deleted'),
      })),
    },
  );
  // 'red' is on both the category and a line, yet comes once. 'green' is only on a deleted line
  // and 'deleted' is a deleted flag, so both drop out.
  expect(headerDots(report, { template: 'Home', category: 'Roof' }).map(({ guid }) => guid)).toEqual([
    'blue',
    'red',
  ]);
});

const [left, right] = [vi.fn(), vi.fn()];
const Swiped = () => <View testID="area" {...useSwipe(left, right)} />;

test('a swipe keeps its start while the screen draws again; without a start, or as a scroll, there is none', () => {
  const { rerender } = render(<Swiped />);
  const at = (pageX: number, pageY = 0) => ({
    changedTouches: [{ pageX, pageY, identifier: 1 }],
    touches: [],
  });
  const area = screen.getByTestId('area');

  fireEvent.touchStart(area, at(900));
  rerender(<Swiped />);
  fireEvent.touchEnd(area, at(900));
  // The touch end before this one used up the start, so there is nothing to measure from.
  fireEvent.touchEnd(area, at(10));
  fireEvent.touchStart(area, at(900));
  // 890 points sideways but 1000 down: the larger vertical part makes it a scroll.
  fireEvent.touchEnd(area, at(10, 1000));
  expect([left.mock.calls.length, right.mock.calls.length]).toEqual([0, 0]);

  fireEvent.touchStart(area, at(900));
  rerender(<Swiped />);
  fireEvent.touchEnd(area, at(10));
  expect([left.mock.calls.length, right.mock.calls.length]).toEqual([1, 0]);
});
