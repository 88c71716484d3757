/*
 * Renders `ScrollingDragList` with a single row and reads the props that its `Animated.ScrollView`
 * was given.
 */
import { render } from '@testing-library/react';
import Animated from 'react-native-reanimated';
import { expect, it, vi } from 'vitest';
import { ScrollingDragList } from './DragList';

it('gets every scroll event: a row that is held at the edge follows them', () => {
  const scrollView = vi.spyOn(Animated, 'ScrollView');
  render(
    <ScrollingDragList
      items={['a']}
      keyOf={String}
      nameOf={String}
      renderItem={String}
      onReorder={() => {}}
    />,
  );
  // The first argument of the first call holds the props.
  expect(scrollView.mock.calls[0]?.[0]).toMatchObject({ scrollEventThrottle: 1 });
});
