import { recordPerOrder } from '@/database/recordPerOrder';
import { TABLE_EDIT_BASE } from '@/database/schema';

/** For an order that waits in the queue: what it was before the user changed it (see `editBase.ts`). */
export const {
  columns: EDIT_BASE_TABLE_STRUCTURE,
  fetch: fetchEditBase,
  store: storeEditBase,
  remove: deleteEditBase,
} = recordPerOrder(TABLE_EDIT_BASE, 'base');
