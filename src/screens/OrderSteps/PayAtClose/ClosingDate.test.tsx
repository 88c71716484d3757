import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { ClosingDate } from './ClosingDate';

it('keeps the date when its sheet is dismissed; only "Clear" removes it', async () => {
  const onChange = vi.fn();
  render(<ClosingDate date="2031-03-07 00:00:00" onChange={onChange} />);
  const open = () =>
    act(async () => void fireEvent.click(screen.getByLabelText('Closing Date, March 07, 2031')));
  await open();
  await act(async () => void fireEvent.click(screen.getByLabelText('Close')));
  expect(screen.queryByText('Clear')).toBeNull();
  expect(onChange).not.toHaveBeenCalled();
  await open();
  await act(async () => void fireEvent.click(screen.getByText('Clear')));
  expect(onChange).toHaveBeenCalledExactlyOnceWith(null);
});
