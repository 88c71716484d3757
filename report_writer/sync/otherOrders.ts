import { askService } from '../api/apiCall';
import { rwEndpoints } from '../api/endpoints';
import { RequestError } from '../api/request';
import type { Report } from '../document/types';

/* The company's other orders, for an import. Nothing here is stored; both reject without an answer. */

export interface FoundOrder {
  orderGuid?: string | null;
  orderId: number | string;
  status?: string;
  orderStartDate?: string | null;
  address1?: string | null;
  address2?: string | null;
  city?: string | null;
  state?: string | null;
  zip?: string | null;
  clientName?: string | null;
}

/** Pages count from 1; the one after the last is empty. */
export async function searchOrders(text: string, page: number): Promise<FoundOrder[]> {
  const url = `${rwEndpoints.FETCH_ORDERS}?page=${page}&rows_per_page=10&search=${encodeURIComponent(text)}`;
  const { success, status, data, message } = await askService<{ data?: FoundOrder[] }>({
    method: 'GET',
    url,
  });
  if (!success) throw new RequestError(message ?? 'The search was refused', status);
  return data?.data ?? [];
}

export async function fetchOtherReport(guid: string): Promise<Report | undefined> {
  const url = rwEndpoints.GET_INSPECTION_TEMPLATES_DATA;
  const { success, data } = await askService<Report>({ url, body: { guid } });
  return success && Array.isArray(data?.inspectiontemplates) ? data : undefined;
}
