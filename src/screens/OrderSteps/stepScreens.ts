import { loadable } from '@/components/display/loadable';

// Each step of an order, for the stacks and for the sheet. None of them is part of the app's start.

export const BookingDuration = loadable(() => import('./Time/BookingDuration'), 'BookingDuration');
export const BookInspectionTime = loadable(() => import('./Time/BookInspectionTime'), 'BookInspectionTime');
