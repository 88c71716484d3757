import type { Record_ } from '../contract.ts';
import { addDays, addMinutes, at, dayOf, isWorkday, weekday } from './moments.ts';
import type { World } from './orders.ts';

const byDay = 1;
const byWeek = 2;

/** Meetings and other events that belong to no order. */
export const addMeetings = ({ book, staff, now }: World): void => {
  const event = (owner: string, title: string, startDate: string, minutes: number, values: Record_ = {}) =>
    book.add('event', {
      ownerId: staff.users[owner]?.number ?? null,
      title,
      startDate,
      endDate: addMinutes(startDate, minutes),
      createdDate: addDays(now, -60),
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

  const monday = 1 - (weekday(now) || 7);
  event('owner', 'Lunch with Lakeside Realty', at(now, 1, '12:30'), 60, {
    location: '410 Rio Verde Street, Austin',
  });
  event('anna', 'Dentist', at(now, 2, '15:30'), 60, { description: 'Back in the field by five' });
  series('owner', 'Team meeting', at(now, monday - 42, '07:30'), 30, byWeek, at(now, monday + 49, '23:59'));
  series('anna', 'Check the radon monitors', at(now, -5, '07:45'), 15, byDay, at(now, 8, '23:59'));
  event('ben', 'Vacation', at(now, 5, '00:00'), 1439, { allDay: true });
  event('owner', 'Call with the insurer', at(now, 4, '10:00'), 60);
  event('owner', 'Interview: new inspector', at(now, 4, '10:30'), 60);
  event('owner', 'Order new ladders', at(now, 4, '10:45'), 30);
  event('carl', 'Late drive to Denver', at(now, 1, '23:30'), 90);
};

const inspectors = ['owner', 'anna', 'ben', 'carl', 'south'];

/** Working hours of the last ten workdays; Carl forgot to check out yesterday, Ben is at work. */
export const addTimeClock = ({ book, staff, chance, now }: World): void => {
  const days = Array.from({ length: 20 }, (_, index) => index - 20).filter((day) =>
    isWorkday(at(now, day, '12:00')),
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
      orderId: orders.get(`${String(userId)} ${dayOf(at(now, day, '12:00'))}`) ?? null,
      ...values,
    });
  };
  for (const day of days.slice(-10)) {
    for (const name of inspectors) {
      if (day === -1 && name === 'carl') continue;
      const lunch = chance.happens(0.6);
      add(name, day, {
        checkInDate: at(now, day, `07:${chance.between(30, 59)}`),
        lunchStartDate: lunch ? at(now, day, '12:05') : null,
        lunchStopDate: lunch ? at(now, day, '12:40') : null,
        checkOutDate: at(now, day, `16:${chance.between(10, 59)}`),
      });
    }
  }
  add('carl', -1, { checkInDate: at(now, -1, '07:52') });
  add('ben', 0, { checkInDate: at(now, 0, now.slice(11, 16) > '07:48' ? '07:48' : '00:00') });
};
