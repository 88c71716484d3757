/*
 * Tests the two ways to an error view: a boundary that catches a throwing screen, and navigation
 * to the error route. In both, "Retry" must end on Intermediary, the first screen of the stack.
 */
import { act, fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { showReportScreens } from '../../tests/support/reportScreen';
import { ErrorPage } from './ErrorPage';
import { ScreenBoundary } from './ScreenBoundary';

const Blank = () => null;
/**
 * Fails on every render, so drawing it again could not help.
 */
const Broken = () => {
  throw new Error('broken');
};
const CategoryList = () => (
  <ScreenBoundary page="CategoryList">
    <Broken />
  </ScreenBoundary>
);
const retry = async () => fireEvent.click(await screen.findByRole('button', { name: 'Retry' }));

test('a screen that fails while it is drawn leaves the screens below it standing', async () => {
  // React logs caught render errors to the console; this keeps them out of the test output.
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const { navigation } = await showReportScreens({ Intermediary: Blank, CategoryList });
  act(() => navigation.navigate('CategoryList'));
  // CategoryList has index 1, so "Retry" goes back. At index 0 it would draw the screen again.
  await retry();
  expect(navigation.getCurrentRoute()?.name).toBe('Intermediary');
});

test("the error page's Retry also closes the screen that sent the inspector there", async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const { navigation } = await showReportScreens({ Intermediary: Blank, CategoryList: Blank, ErrorPage });
  act(() => navigation.navigate('CategoryList'));
  // The stack is now Intermediary, CategoryList, ErrorPage, and "Retry" pops two.
  act(() => navigation.navigate('ErrorPage', { err: new Error('broken'), page: 'CategoryList, load' }));
  await retry();
  expect(navigation.getCurrentRoute()?.name).toBe('Intermediary');
});
