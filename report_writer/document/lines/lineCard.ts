/*
 * Boils one report line down to the values that its card displays, and leaves the line as it is.
 * lineCard goes through the live comments for chips and media, adds the media of the line's own
 * control, and leaves the counting to countMedia. The answer boxes carry the type and uuid of
 * their control, so that it can be found again.
 */
import { kindOf } from '../controlKinds';
import { controlIn, listOf, live, type WhichControl } from '../find';
import { countMedia } from '../review/categoryReview';
import type { ControlOption, InputControl, LineComment, MediaItem, ReportLine, ReportRating } from '../types';

/** A rating, or the summary of a narrative comment. */
export interface Chip {
  name: string;
  color: string | undefined;
  isInSummary: boolean;
}

/**
 * Either spelling of the two fields will do. The capitalised one wins even as an empty text, since
 * ?? passes over only null and undefined.
 */
export const chipOf = (entry: Partial<ReportRating>): Chip => ({
  name: entry.Name ?? entry.name ?? '',
  color: entry.Color ?? entry.color,
  isInSummary: Number(entry.include_in_summary) === 1,
});

/** An answer box of the card, and the control that it opens. */
interface AnswerBox {
  which: WhichControl;
  prompt: string;
  text: string;
}

/**
 * A missing control gives NaN and so counts as enabled: a line for which no Media control is found
 * still has hasCamera.
 */
export const isDisabled = (control: InputControl | undefined): boolean => Number(control?.is_disabled) === 1;

export const additionalInputs = (controls: InputControl[] | undefined): InputControl[] =>
  live(controls).filter((it) => it.type === 'Additional Input' && !isDisabled(it));

const boxOf = (control: InputControl | undefined): AnswerBox => ({
  which: { type: control?.type ?? 'Description', uuid: control?.uuid },
  prompt: control?.prompt ?? '',
  text: live<ControlOption>(control?.values)
    .filter(({ is_selected }) => is_selected === true || is_selected === 'true')
    .map(({ value }) => value)
    .join(', '),
});

/** The card's own rule, not one of `IS_COMPLETE`. A deleted photo still counts. */
function isAnswer(control: InputControl): boolean {
  const { countsFor, fields } = kindOf(control);
  if (isDisabled(control) || !countsFor.includes('card')) return false;
  const data = control.data as Record<string, unknown> | null | undefined;
  // Without fields the length decides: ['Gas'] has 1 and answers, [] has 0 and doesn't, and null
  // data ends in false through ?. here.
  return (fields ?? ['length']).some((field) => Boolean(data?.[field]));
}

/** All that a line's card shows, but for its colour indicators. */
export function lineCard(line: ReportLine, isNarrative: boolean) {
  const controls = live(line.line_input_controls);
  const ratings: Chip[] = [];
  const summaries: Chip[] = [];
  const media: MediaItem[] = [];
  const comments = live(line.comments);
  for (const comment of comments) {
    // Has to come before the check for chosen comments, as a narrative shows the summaries of
    // unchosen ones too.
    if (isNarrative) summaries.push(...listOf<ReportRating>(comment.summaries).map(chipOf));
    if (comment.is_selected !== 1) continue;
    for (const control of live(comment.comment_input_controls)) {
      if (control.type === 'Rating') ratings.push(...listOf<ReportRating>(control.data).map(chipOf));
      if (control.type === 'Media' && !isDisabled(control)) media.push(...listOf<MediaItem>(control.data));
    }
  }
  media.push(...listOf<MediaItem>(controls.find((it) => it.type === 'Media' && !isDisabled(it))?.data));

  // Uses listOf and not live: a deleted comment that was chosen still answers the line, though it
  // adds no chip or photo.
  const hasChosenComment = listOf<LineComment>(line.comments).some((it) => Number(it.is_selected) === 1);
  const description = controlIn(controls, { type: 'Description' });
  // The sort below works on the new array that additionalInputs has filtered, so the report keeps
  // its own order.
  return {
    isAnswered: Boolean(line.is_completed) || hasChosenComment || controls.some(isAnswer),
    hasChosenComment,
    hasCamera: !isDisabled(controlIn(controls, { type: 'Media' })),
    description: isNarrative || isDisabled(description) ? undefined : boxOf(description),
    additionalInputs: (isNarrative ? [] : additionalInputs(controls))
      .sort((one, other) => Number(one.order ?? 0) - Number(other.order ?? 0))
      .map(boxOf),
    chips: [...ratings, ...summaries],
    commentCount: isNarrative ? comments.length : undefined,
    ...countMedia(live(media)),
  };
}

export type LineCard = ReturnType<typeof lineCard>;
