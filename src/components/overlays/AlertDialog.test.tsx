import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { AlertDialog } from './AlertDialog';

test('an Enter key that is still held does not answer the question', () => {
  render(
    <AlertDialog alert={{ id: 1, title: 'Unschedule?', buttons: [{ text: 'Yes' }] }} onPress={() => {}} />,
  );
  const press = (repeat: boolean) => fireEvent.keyDown(screen.getByText('Yes'), { key: 'Enter', repeat });
  // False when the event's default is prevented.
  expect([press(true), press(false)]).toEqual([false, true]);
});
