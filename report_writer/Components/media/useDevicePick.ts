import { useRef } from 'react';
import { notices } from '@/platform/notices';
import type { MediaTarget } from '../../document/media/targets';
import type { MediaItem } from '../../document/types';
import { devicePick } from '../../media/devicePick';
import { SaveRecentFile, setMediaAddingStatus } from '../../store/actions';
import { useGuid, useReportDispatch } from '../../store/hooks';

/**
 * The action of a "Device" button; it gives the items that were added. While the files are copied and stored, the
 * "Adding Media" cover lies over the screen. `confirm` is asked once something is picked.
 */
export function useDevicePick(
  target: MediaTarget,
  confirm?: () => Promise<boolean>,
): () => Promise<MediaItem[]> {
  const guid = useGuid();
  const dispatch = useReportDispatch();
  const isBusy = useRef(false);
  return async () => {
    if (isBusy.current) {
      notices.toast('The previous request is processing.', 'short');
      return [];
    }
    isBusy.current = true;
    const cover = (isShown: boolean | string) => dispatch(setMediaAddingStatus(isShown));
    const items = await devicePick(guid, target, {
      onCopying: () => cover(true),
      async confirm() {
        if (!confirm) return true;
        cover(false);
        const isWanted = await confirm();
        cover(isWanted);
        return isWanted;
      },
      onProgress: (nth, count) => target.type === 'RML' && cover(`${nth}/${count}`),
    });
    isBusy.current = false;
    cover(false);
    dispatch(SaveRecentFile(items.map(({ id }) => id)));
    return items;
  };
}
