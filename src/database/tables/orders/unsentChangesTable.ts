import { recordPerOrder } from '@/database/recordPerOrder';
import { TABLE_UNSENT_CHANGES } from '@/database/schema';

/** What the office can't take of an order's changes, until the user has seen it (see `unsentChanges.ts`). */
export const unsentChanges = recordPerOrder(TABLE_UNSENT_CHANGES, 'changes');
