import { recordPerOrder } from '@/database/recordPerOrder';
import { TABLE_WAITING_TITLE_COMPANY } from '@/database/schema';

/**
 * The title company of an order that was booked or edited without a connection and is paid at the closing.
 * The order's own row has no place for it; the office gets it with the order.
 */
export const {
  columns: WAITING_TITLE_COMPANY_TABLE_STRUCTURE,
  fetch: fetchWaitingTitleCompany,
  store: storeWaitingTitleCompany,
  remove: deleteWaitingTitleCompany,
} = recordPerOrder(TABLE_WAITING_TITLE_COMPANY, 'titleCompany');
