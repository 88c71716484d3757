import { notices } from '@/platform/notices';
import { type AnyMedia, isVideo } from '../../document/media/items';
import { isFormTarget, type MediaTarget } from '../../document/media/targets';

/** What screen readers call an item: "Photo 2", "Video 3: Dripping trap". */
export const nameOfItem = (item: AnyMedia, index: number): string =>
  `${isVideo(item) ? 'Video' : 'Photo'} ${index + 1}${item.description ? `: ${item.description}` : ''}`;

export const labelOf = (target: MediaTarget): string =>
  (isFormTarget(target) && target.element.label) || 'Media';

export const withCount = (title: string, count: number): string => `${title} ( ${count} )`;

/** Changes to a form's media are not announced. */
export function announce(target: MediaTarget, text: string): void {
  if (!isFormTarget(target)) notices.toast(text, 'long');
}
