import { fireEvent, render, screen } from '@testing-library/react';
import { Pressable, Text } from 'react-native';
import { expect, test, vi } from 'vitest';
import { Overlay } from './Overlay';

test('a press inside an overlay does not reach what holds it', () => {
  const onPress = vi.fn();
  render(
    <Pressable role="button" onPress={onPress}>
      <Text>behind</Text>
      <Overlay visible aria-label="dialog">
        <Text>in front</Text>
      </Overlay>
    </Pressable>,
  );
  fireEvent.click(screen.getByText('in front'));
  expect(onPress).not.toHaveBeenCalled();
  fireEvent.click(screen.getByText('behind'));
  expect(onPress).toHaveBeenCalledOnce();
});
