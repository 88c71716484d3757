import { mediaOf } from '../../document/media/items';
import type { MediaTarget } from '../../document/media/targets';
import type { MediaItem } from '../../document/types';
import { useDocument, useReportState } from '../../store/hooks';

/** The target's items; with "recent" only those that were added since the camera opened. */
export function useListedMedia(target: MediaTarget, mode?: 'recent'): MediaItem[] {
  const recent = useReportState((state) => mode && state.MediaReducer.recent);
  return useDocument((report) => mediaOf(report, target).filter(({ id }) => recent?.includes(id) ?? true));
}
