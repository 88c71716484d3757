import { expect, it } from 'vitest';
import { type HeldOrder, type MenuFlags, visibleItems } from './menuItems';

const everything = { showEditOption: true, showDeleteOption: true, isScheduled: true };
const order: HeldOrder = { orderId: 7, scheduledDate: '2026-03-02 09:00:00', isCancelled: false };
const withAnyOrder = [
  'Sign Agreement',
  'View & Upload Reports',
  'View Email Events',
  'Send Email',
  'Add Property Photo',
];
const ofOrder = [...withAnyOrder, 'Add Payment', 'Unschedule Order', 'Cancel Order'];

interface Case {
  screen: string;
  flags?: Partial<MenuFlags>;
  held?: Partial<HeldOrder> | null;
  first: string[];
  rest: string[];
}

it.each<Case>([
  { screen: 'InspectionDetails', first: ['Edit Inspection', 'Delete Inspection'], rest: ofOrder },
  {
    screen: 'NewInspectionDetails',
    flags: { isScheduled: false },
    held: { scheduledDate: undefined },
    first: ['Reassign Inspection', 'Delete Inspection'],
    rest: [...withAnyOrder, 'Add Payment', 'Cancel Order', 'Use the web platform to edit unscheduled orders'],
  },
  {
    screen: 'InspectionDetails',
    flags: { showEditOption: false },
    held: { isCancelled: true },
    first: ['Delete Inspection'],
    rest: [...withAnyOrder, 'Add Payment', 'Unschedule Order'],
  },
  { screen: 'RadonDetails', first: ['Edit Radon', 'Delete Radon'], rest: ofOrder },
  { screen: 'RadonDetails', held: null, first: ['Edit Radon', 'Delete Radon'], rest: [] },
  // the order held is the one that was opened before
  { screen: 'CalendarEventDetail', first: ['Edit Event', 'Delete Event'], rest: [] },
])('$screen $flags $held', ({ screen, flags, held, first, rest }) => {
  const labels = visibleItems(
    screen,
    { ...everything, ...flags },
    held === null ? null : { ...order, ...held },
  ).map(({ label }) => label);
  expect(labels.slice(0, first.length)).toEqual(first);
  expect(labels.slice(first.length).sort()).toEqual([...rest].sort());
});
