import { fireEvent, render, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { CrashBoundary } from './CrashBoundary';

let broken = true;

function Orders() {
  if (broken) throw new Error('no orders');
  return 'Orders';
}

it('replaces an app that fails by a plain screen from which it can be tried again', () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const seen: unknown[] = [];
  const view = render(
    <CrashBoundary onError={(error) => seen.push(error)}>
      <Orders />
    </CrashBoundary>,
  );
  screen.getByRole('heading', { name: 'Something went wrong' });
  expect(seen).toEqual([new Error('no orders')]);
  broken = false;
  fireEvent.click(screen.getByRole('button', { name: 'Try again' }));
  screen.getByText('Orders');
  view.unmount();
});
