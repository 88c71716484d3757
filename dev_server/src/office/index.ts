import type { Endpoint } from '../contract.ts';
import { bookingEndpoints } from './booking.ts';
import { calendarEndpoints } from './calendar.ts';
import { figureEndpoints } from './figures.ts';
import { messageEndpoints } from './messages.ts';
import { orderEndpoints } from './orders.ts';
import { peopleEndpoints } from './people.ts';
import { recordEndpoints } from './records.ts';
import { searchEndpoints } from './search.ts';

/** Everything in the office service that is more than a plain read. */
export const officeEndpoints: Endpoint[] = [
  ...orderEndpoints,
  ...recordEndpoints,
  ...calendarEndpoints,
  ...peopleEndpoints,
  ...bookingEndpoints,
  ...messageEndpoints,
  ...searchEndpoints,
  ...figureEndpoints,
];
