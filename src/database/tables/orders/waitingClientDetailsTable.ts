import { recordPerOrder } from '@/database/recordPerOrder';
import { TABLE_WAITING_CLIENT_DETAILS } from '@/database/schema';

/** The address and notes that were typed for the client of a waiting order. The office gets them with the order. */
export const waitingClientDetails = recordPerOrder(TABLE_WAITING_CLIENT_DETAILS, 'details');
