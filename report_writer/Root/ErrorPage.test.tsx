/*
 * Checks where the inspector lands after pressing "Retry", both from the error route and from a
 * screen that throws while it is drawn. The screens are empty, since the tests look at the name of
 * the current route.
 */
import { act, fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { showReportScreens } from '../../tests/support/reportScreen';
import { ErrorPage, ScreenBoundary } from './ErrorPage';

const Blank = () => null;
const Broken = () => {
  throw new Error('broken');
};
const CategoryList = () => (
  <ScreenBoundary page="CategoryList">
    <Broken />
  </ScreenBoundary>
);
const retry = async () => fireEvent.click(await screen.findByRole('button', { name: 'Retry' }));

// With nothing opened, the stack is Reportwriter, ErrorPage, and popping two stops at the first
// screen. With two opened, Intermediary and CategoryList lie between them, and popping two leaves
// Intermediary on top.
test.each([
  { opened: [], shown: 'Reportwriter' },
  { opened: ['Intermediary', 'CategoryList'], shown: 'Intermediary' },
] as const)('"Retry" after an error in $opened leads to $shown', async ({ opened, shown }) => {
  vi.spyOn(console, 'info').mockImplementation(() => {});
  const { navigation } = await showReportScreens({
    Reportwriter: Blank,
    Intermediary: Blank,
    CategoryList: Blank,
    ErrorPage,
  });
  // Each step has its own `act`, so it is applied before the next one.
  for (const route of opened) act(() => navigation.navigate(route));
  act(() => navigation.navigate('ErrorPage', { err: 'broken' }));
  await retry();
  expect(navigation.getCurrentRoute()?.name).toBe(shown);
});

test('a screen that fails while it is drawn leaves the screens below it standing', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const { navigation } = await showReportScreens({ Intermediary: Blank, CategoryList });
  act(() => navigation.navigate('CategoryList'));
  await retry();
  expect(navigation.getCurrentRoute()?.name).toBe('Intermediary');
});
