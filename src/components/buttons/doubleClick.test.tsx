import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { FooterButton } from './FooterButton';

test('a double-click on "Next" does not press the button of the next page', () => {
  const pressed: string[] = [];
  render(
    ['Next', 'BOOK'].map((label) => (
      <FooterButton key={label} label={label} action={() => pressed.push(label)} />
    )),
  );
  const click = (name: string, detail: number) => fireEvent.click(screen.getByText(name), { detail });
  click('Next', 1);
  click('BOOK', 2);
  expect(pressed).toEqual(['Next']);
  click('BOOK', 1);
  click('BOOK', 2);
  // From the keyboard.
  click('Next', 0);
  expect(pressed).toEqual(['Next', 'BOOK', 'BOOK', 'Next']);
});
