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

test('a question that took the place of a menu gives the focus back to what opened the menu', async () => {
  const page = (...open: ('menu' | 'question')[]) => (
    <>
      <Pressable role="button" aria-label="More" />
      <Overlay visible={open.includes('menu')}>
        <Pressable role="button" aria-label="Delete" />
      </Overlay>
      <Overlay visible={open.includes('question')}>
        <Pressable role="button" aria-label="No" />
      </Overlay>
    </>
  );
  const { rerender } = render(page());
  screen.getByLabelText('More').focus();
  rerender(page('menu'));
  screen.getByLabelText('Delete').focus();
  rerender(page('menu', 'question'));
  rerender(page('question'));
  await new Promise((resolve) => setTimeout(resolve));
  screen.getByLabelText('No').focus();
  rerender(page());
  await expect.poll(() => document.activeElement).toBe(screen.getByLabelText('More'));
});
