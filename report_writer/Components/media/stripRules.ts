/*
 * Decides what a media strip shows: which items, which wording, and whether it offers captions,
 * editing and "See All". These are plain functions of the report and the target, with no state of
 * their own.
 */
import { findControl, findTemplate } from '../../document/find';
import { mediaOf } from '../../document/media/items';
import { isFormTarget, type MediaTarget, storedMedia } from '../../document/media/targets';
import type { MediaItem, Report } from '../../document/types';
import { labelOf } from './mediaTexts';

const MOST_THUMBNAILS = 7;

/** Up to seven items show. Of more, only six do, to leave room for "See All". */
export const shownInStrip = (items: MediaItem[]): MediaItem[] =>
  items.length > MOST_THUMBNAILS ? items.slice(0, MOST_THUMBNAILS - 1) : items;

function promptOf(report: Report, target: MediaTarget): string {
  if (target.type !== 'details' && target.type !== 'comment') return labelOf(target);
  const isComment = target.type === 'comment';
  // A details target is looked up with its comment cleared, so the prompt is that of the line
  // itself.
  const at = isComment ? target.at : { ...target.at, comment: undefined };
  return findControl(report, at, { type: 'Media' })?.prompt || (isComment ? 'Add Media' : 'Media');
}

export function stripLook(report: Report, target: MediaTarget) {
  const isNarrative =
    target.type === 'comment' && Number(findTemplate(report, target.at)?.is_narrative_template) === 1;
  const hasCaptions = isNarrative || target.type === 'introductory_text_media';
  const prompt = hasCaptions ? 'Media' : promptOf(report, target);
  const count = mediaOf(report, target).length;
  const isForm = isFormTarget(target);
  // Eight items give six tiles and "See All", while seven all show without it. A form is judged by
  // its stored media, which can differ from the count in its heading.
  return {
    prompt,
    heading: hasCaptions ? prompt : `${prompt} (${count})`,
    hasCaptions,
    isEditable: !isForm,
    hasSeeAll: (isForm ? storedMedia(report, target).length : count) > MOST_THUMBNAILS,
  };
}
