import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { FooterButton } from './FooterButton';

test('a double-click that begins on another page presses nothing', () => {
  const pressed: string[] = [];
  render(
    ['Next', 'BOOK INSPECTION'].map((label) => (
      <FooterButton key={label} label={label} action={() => pressed.push(label)} />
    )),
  );
  const click = (name: string, detail: number) => fireEvent.click(screen.getByText(name), { detail });
  click('Next', 1);
  click('BOOK INSPECTION', 2);
  expect(pressed).toEqual(['Next']);
  click('BOOK INSPECTION', 1);
  // From the keyboard.
  click('Next', 0);
  expect(pressed).toEqual(['Next', 'BOOK INSPECTION', 'Next']);
});
