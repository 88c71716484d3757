import { fireEvent, render, screen } from '@testing-library/react';
import { expect, it } from 'vitest';
import { dayjs } from '@/foundation/format/dates';
import { DatePicker } from './DatePicker';

it('turns months without a change, keeps the time of day, and stays within its limits', () => {
  const picked: string[] = [];
  const value = dayjs('2026-01-31 14:30:00');
  render(
    <DatePicker
      value={value}
      min={value}
      onChange={(date) => picked.push(date.format('YYYY-MM-DD HH:mm'))}
    />,
  );
  const press = (label: string) => fireEvent.click(screen.getByLabelText(label));

  for (const label of ['Friday, January 30', 'Previous month']) press(label);
  fireEvent.keyDown(screen.getByLabelText('Day'), { key: 'ArrowLeft' });
  press('Next month');
  screen.getByText('February 2026');
  expect(picked).toEqual([]);
  press('Saturday, February 28');
  expect(picked).toEqual(['2026-02-28 14:30']);
});
