import { render, screen } from '@testing-library/react';
import { expect, it } from 'vitest';
import { EVENT } from '@/foundation/constants/appConstants';
import { dayjs } from '@/foundation/format/dates';
import { EventDetails } from './CalendarEventDetail';

const start = dayjs('2026-01-08 09:00:00');
const event = {
  id: 'e1',
  type: EVENT,
  title: 'Team meeting',
  startDate: start,
  endDate: start.add(1, 'hour'),
};

it('tells how often an event comes back, and until when', () => {
  const { rerender } = render(
    <EventDetails eventDetail={{ ...event, recurringType: 2, recurringDate: dayjs('2026-03-05') }} />,
  );
  screen.getByText('Weekly');
  screen.getByText('Recurrence Ends: March 05 2026');
  rerender(<EventDetails eventDetail={event} />);
  screen.getByText('Non-Recurring');
  expect(screen.queryByText(/Recurrence Ends/)).toBeNull();
});
