import { act, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ToastNotification } from './ToastNotification';

beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
});

test('a toast leaves after its time, and a longer time starts it anew', () => {
  const hidden = vi.fn();
  const toast = (visible: boolean, duration?: number) => (
    <ToastNotification visible={visible} message="Saved" duration={duration} onHide={hidden} />
  );
  const pass = (ms: number) => act(() => vi.advanceTimersByTime(ms));
  const { rerender } = render(toast(false));
  pass(1000);
  expect(hidden).not.toHaveBeenCalled();

  rerender(toast(true));
  expect(screen.getByRole('alert').textContent).toBe('Saved');
  pass(2400);
  rerender(toast(true, 1000));
  pass(900);
  expect(hidden).not.toHaveBeenCalled();
  pass(200);
  expect(hidden).toHaveBeenCalledOnce();

  rerender(toast(false));
  expect(screen.queryByRole('alert')).toBeNull();
});
