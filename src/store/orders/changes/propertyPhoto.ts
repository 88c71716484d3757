import { isOnline } from '@/foundation/isOnline';
import { oneAtATime } from '@/foundation/oneAtATime';
import { done, MUST_SYNC_FIRST, NO_CONNECTION, noAnswer, notDone, type Outcome } from '@/orders/outcome';
import { isAccepted } from '@/orders/requests/acceptedAnswer';
import { officeOrderId, type ShownOrder } from '@/orders/requests/officeOrderId';
import {
  deletePropertyImage,
  fetchInspectionPropertyImage,
  uploadPropertyImage,
} from '@/orders/requests/propertyPhoto';
import type { FormFile } from '@/platform/transfer/types';
import { create } from '@/store/resettableStores';
import type { AppThunk } from '@/store/thunks';
import { onceUnderLoader } from '@/store/underLoader';

interface InspectionDetailStore {
  /** The photo has changed at the office: `usePropertyPhoto` loads it again and clears this flag. */
  reloadPropertyImage: boolean;
  updateReloadPropertyImage: (reloadPropertyImage: boolean) => void;
}

export const useInspectionDetailStore = create<InspectionDetailStore>((set) => ({
  reloadPropertyImage: false,
  updateReloadPropertyImage: (reloadPropertyImage) => set({ reloadPropertyImage }),
}));

/** Changes the photo of an order that the office knows. */
async function changePhoto({ id, orderId }: ShownOrder, send: () => Promise<Outcome>): Promise<Outcome> {
  if (!isOnline()) return notDone(NO_CONNECTION);
  if (!(await officeOrderId(id, orderId))) return notDone(MUST_SYNC_FIRST);
  const outcome = await send();
  if (outcome.success) useInspectionDetailStore.getState().updateReloadPropertyImage(true);
  return outcome;
}

/** Sends the photo under the loader. */
export const uploadPropertyPhoto = (order: ShownOrder, image: FormFile): AppThunk<Promise<Outcome>> =>
  onceUnderLoader(`photo ${order.id}`, () =>
    changePhoto(order, async () => {
      const { status, message } = await uploadPropertyImage(order.id, image);
      return status === 'success'
        ? done(message || 'Property Photo Uploaded Successfully')
        : notDone(message || 'Upload Failed');
    }).catch(() => noAnswer('Upload Failed')),
  );

export const deletePropertyPhoto = (order: ShownOrder): Promise<Outcome> =>
  oneAtATime(`photo ${order.id}`, () =>
    changePhoto(order, async () => {
      const answer = await deletePropertyImage(order.id);
      // A gateway's answer can have a message too, so the office must no longer have the photo.
      const isDeleted = isAccepted(answer, 'message') && (await fetchInspectionPropertyImage(order)) === '';
      return isDeleted ? done(answer.message) : notDone('Something went wrong');
    }).catch(() => noAnswer('Something went wrong')),
  );
