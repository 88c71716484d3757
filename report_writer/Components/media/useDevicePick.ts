import { useRef } from 'react';
import { notices } from '@/platform/notices';
import type { MediaTarget } from '../../document/media/targets';
import type { MediaItem } from '../../document/types';
import { devicePick } from '../../media/devicePick';
import { SaveRecentFile, setMediaAddingStatus } from '../../store/actions';
import { useGuid, useReportDispatch } from '../../store/hooks';

/**
 * The action of a "Device" button; it gives the items that were added. While the files are stored, the "Adding
 * Media" cover lies over the screen. `confirm` is asked once something is picked.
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
    const onPicked = async () => {
      const isWanted = (await confirm?.()) ?? true;
      dispatch(setMediaAddingStatus(isWanted));
      return isWanted;
    };
    const items = await devicePick(guid, target, onPicked, (nth, count) => {
      if (target.type === 'RML') dispatch(setMediaAddingStatus(`${nth}/${count}`));
    });
    isBusy.current = false;
    dispatch(setMediaAddingStatus(false));
    dispatch(SaveRecentFile(items.map(({ id }) => id)));
    return items;
  };
}
