import { recordPerOrder } from '@/database/recordPerOrder';
import { TABLE_WAITING_ORDER } from '@/database/schema';

/** What the user has entered for an order that waits in the queue (see `waitingOrder.ts`). */
export const waitingOrders = recordPerOrder(TABLE_WAITING_ORDER, 'entered');
