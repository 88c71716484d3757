import { asList } from '@/foundation/lists';
import { getAddNoteUrl, getApiBaseUrl, getEditNoteUrl } from '@/foundation/office/apiClient';
import {
  nothing,
  officeGet,
  officePut,
  queryOf,
  recordUrl,
  unchecked,
} from '@/foundation/office/officeRequest';
import type { InspectionNote } from '@/orders/details/inspectionDetail';

/** Undefined when the request fails. The flags decide who gets an e-mail. */
export const addNoteService = (
  note: string,
  orderIntId: number | undefined,
  owner: boolean,
  inspector: boolean,
  manager: boolean,
): Promise<{ status?: string } | undefined> =>
  officeGet(
    'addNote',
    (key) =>
      `${getAddNoteUrl(key)}?${queryOf({
        oid: orderIntId || undefined,
        note: note || undefined,
        send_email_to_owners: owner ? 'true' : undefined,
        send_email_to_inspectors: inspector ? 'true' : undefined,
        send_email_to_managers: manager ? 'true' : undefined,
      })}`,
    { read: unchecked, onFailure: nothing },
  );

interface OfficeNote {
  intId: number;
  ownerId?: number;
  text?: string;
}

/** The office's own list of an order's notes. Undefined when it can't be read. */
export const fetchNotesOfOrder = (orderId: number): Promise<OfficeNote[] | undefined> =>
  officeGet(
    'fetchNotesOfOrder',
    (key) => `${getApiBaseUrl(key)}/order-note?$skip=0&$limit=500&$filter=orderId in {${orderId}}`,
    { onFailure: nothing, read: asList<OfficeNote> },
  );

/** The note was changed only when the answer has an `intId`. */
export const editNoteService = ({
  intId,
  text,
}: Pick<InspectionNote, 'intId' | 'text'>): Promise<{ intId?: number } | undefined> =>
  officePut(
    'editNote',
    (key) => recordUrl(getEditNoteUrl(key), intId),
    { text },
    { read: unchecked, onFailure: nothing },
  );
