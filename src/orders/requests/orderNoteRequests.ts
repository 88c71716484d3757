import { getAddNoteUrl, getEditNoteUrl } from '@/foundation/office/apiClient';
import { nothing, officeGet, officePut, recordUrl, unchecked } from '@/foundation/office/officeRequest';
import type { InspectionNote } from '@/orders/details/inspectionDetail';

/** Gives nothing when the request fails. The order is named by its number; the flags say who gets an e-mail. */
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
      `${getAddNoteUrl(key)}?${[
        orderIntId ? `oid=${orderIntId}` : '',
        note && `&note=${encodeURIComponent(note)}`,
        owner && '&send_email_to_owners=true',
        inspector && '&send_email_to_inspectors=true',
        manager && '&send_email_to_managers=true',
      ]
        .filter(Boolean)
        .join('')}`,
    { read: unchecked, onFailure: nothing },
  );

/** Only an answer with an `intId` says that the note was changed. */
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
