import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { AlertDialog } from '@/components/overlays/AlertDialog';
import { FooterButton } from './FooterButton';

test('a double-click that begins elsewhere presses neither the next page nor a question', () => {
  const pressed: string[] = [];
  const press = (text: string) => void pressed.push(text);
  render(
    <>
      <FooterButton label="Next" action={() => press('Next')} />
      <FooterButton label="BOOK" action={() => press('BOOK')} />
      <AlertDialog
        alert={{ id: 1, title: 'Unschedule?', buttons: [{ text: 'Yes' }] }}
        onPress={({ text }) => press(text)}
      />
    </>,
  );
  const click = (name: string, detail: number) => fireEvent.click(screen.getByText(name), { detail });
  click('Next', 1);
  click('BOOK', 2);
  click('Yes', 2);
  expect(pressed).toEqual(['Next']);
  click('BOOK', 1);
  click('BOOK', 2);
  click('Yes', 1);
  expect(fireEvent.keyDown(screen.getByText('Yes'), { key: 'Enter', repeat: true })).toBe(false);
  // From the keyboard.
  click('Next', 0);
  expect(pressed).toEqual(['Next', 'BOOK', 'BOOK', 'Yes', 'Next']);
});
