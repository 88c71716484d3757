import type { Record_ } from '../contract.ts';
import { addDays, addMinutes, at, dayOf, isWorkday, weekday } from './moments.ts';
import type { World } from './orders.ts';

const byDay = 1;
const byWeek = 2;

/** Meetings and other events that belong to no order. */
export const addMeetings = ({ book, staff, today }: World): void => {
  const event = (owner: string, title: string, startDate: string, minutes: number, values: Record_ = {}) =>
    book.add('event', {
      ownerId: staff.users[owner]?.number ?? null,
      title,
      startDate,
      endDate: addMinutes(startDate, minutes),
      createdDate: addDays(today, -60),
      ...values,
    });
  const series = (
    owner: string,
    title: string,
    start: string,
    minutes: number,
    isRecurring: number,
    end: string,
  ) => {
    let first = 0;
    for (let date = start; date <= end; date = addDays(date, isRecurring === byWeek ? 7 : 1)) {
      const { number, row } = event(owner, title, date, minutes, { isRecurring, recurringDate: dayOf(end) });
      first ||= number;
      row.recurringId = first;
    }
  };

  const monday = 1 - (weekday(today) || 7);
  event('owner', 'Lunch with Lakeside Realty', at(today, 1, '12:30'), 60, {
    location: '410 Rio Verde Street, Austin',
  });
  event('anna', 'Dentist', at(today, 2, '15:30'), 60, { description: 'Back in the field by five' });
  series(
    'owner',
    'Team meeting',
    at(today, monday - 42, '07:30'),
    30,
    byWeek,
    at(today, monday + 49, '23:59'),
  );
  series('anna', 'Check the radon monitors', at(today, -5, '07:45'), 15, byDay, at(today, 8, '23:59'));
  event('ben', 'Vacation', at(today, 5, '00:00'), 1439, { allDay: true });
  event('owner', 'Call with the insurer', at(today, 4, '10:00'), 60);
  event('owner', 'Interview: new inspector', at(today, 4, '10:30'), 60);
  event('owner', 'Order new ladders', at(today, 4, '10:45'), 30);
  event('carl', 'Late drive to Denver', at(today, 1, '23:30'), 90);
};

const inspectors = ['owner', 'anna', 'ben', 'carl', 'south'];

/** Working hours of the last ten workdays; Carl forgot to check out yesterday, Ben is at work. */
export const addTimeClock = ({ book, staff, chance, today, hour }: World): void => {
  const days = Array.from({ length: 20 }, (_, index) => index - 20).filter((day) =>
    isWorkday(at(today, day, '12:00')),
  );
  const orders = new Map(
    book
      .rows('order')
      .map(({ inspector1, date, orderId }) => [`${String(inspector1)} ${dayOf(String(date))}`, orderId]),
  );
  const add = (name: string, day: number, values: Record_) => {
    const userId = staff.users[name]?.number ?? null;
    book.add('timeclock', {
      userId,
      orderId: orders.get(`${String(userId)} ${dayOf(at(today, day, '12:00'))}`) ?? null,
      ...values,
    });
  };
  for (const day of days.slice(-10)) {
    for (const name of inspectors) {
      if (day === -1 && name === 'carl') continue;
      const lunch = chance.happens(0.6);
      add(name, day, {
        checkInDate: at(today, day, `07:${chance.between(30, 59)}`),
        lunchStartDate: lunch ? at(today, day, '12:05') : null,
        lunchStopDate: lunch ? at(today, day, '12:40') : null,
        checkOutDate: at(today, day, `16:${chance.between(10, 59)}`),
      });
    }
  }
  add('carl', -1, { checkInDate: at(today, -1, '07:52') });
  add('ben', 0, { checkInDate: at(today, 0, hour < 8 ? '00:00' : '07:48') });
};
