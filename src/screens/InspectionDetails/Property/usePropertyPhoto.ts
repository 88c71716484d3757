import { use, useEffect } from 'react';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import type { ShownOrder } from '@/orders/requests/officeOrderId';
import { fetchInspectionPropertyImage } from '@/orders/requests/propertyPhoto';
import { useInspectionDetailStore } from '@/store/orders/changes/propertyPhoto';
import { create } from '@/store/resettableStores';

/**
 * The photo's address by order UUID, as the office last gave it: a page that is opened again shows the photo at once.
 */
const useKnownPhotos = create<Record<string, string>>(() => ({}));

/**
 * A changed photo keeps its address, and devices cache pictures by address. This number is added to it after a
 * change.
 */
let changes = 0;
const addressOf = (url: string) =>
  url && changes > 0 ? `${url}${url.includes('?') ? '&' : '?'}change=${changes}` : url;

/** The address of the photo of an order's property, also after it was changed; empty while there is none. */
export function usePropertyPhoto({ id, orderId }: ShownOrder): string {
  const { isOnline } = use(GlobalContext);
  const { reloadPropertyImage: isChanged, updateReloadPropertyImage } = useInspectionDetailStore();
  const photo = useKnownPhotos()[id] ?? '';

  useEffect(() => {
    if (!isChanged) return;
    changes += 1;
    updateReloadPropertyImage(false);
  }, [isChanged, updateReloadPropertyImage]);

  useEffect(() => {
    if (isChanged || !isOnline) return;
    let isNewest = true;
    void fetchInspectionPropertyImage({ id, orderId }).then((url) => {
      // After a failure the known photo stays: without it the user would be asked to add one.
      if (isNewest && url !== undefined) useKnownPhotos.setState({ [id]: addressOf(url) });
    });
    return () => {
      isNewest = false;
    };
  }, [id, orderId, isOnline, isChanged]);

  return photo;
}
