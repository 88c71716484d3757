/*
 * Shows the summary of a narrative comment: a heading, the summary's text with its inline fields,
 * and a chip for each rating. The same `fields` go on to `TextWithFields`, so `disabled` greys the
 * heading here and is passed on to the text. The chips can also be used alone.
 */
import { StyleSheet, View } from 'react-native';
import { PlainText } from '@/components/text/PlainText';
import { Fonts, Theme } from '../../Assets/theme';
import { unwrapped } from '../../document/narrative/texts';
import type { NarrativeComment, NarrativeSummary } from '../../document/types';
import { RatingChip } from '../lines/RatingChip';
import { type CommentFields, TextWithFields } from './TextWithFields';

export function SummaryChips({ comment }: { comment: NarrativeComment }) {
  // Without ratings nothing is drawn, not even an empty row that would add a gap. `Number` lets an
  // `include_in_summary` of 1 or "1" count alike.
  const ratings = unwrapped<NarrativeSummary>(comment.summaries, 'summary');
  if (ratings.length === 0) return null;
  return (
    <View style={styles.chips}>
      {ratings.map(({ id, name, color, include_in_summary }) => (
        <RatingChip
          key={id}
          name={name}
          color={color}
          isInSummary={Number(include_in_summary) === 1}
          isSmall
        />
      ))}
    </View>
  );
}

export const SummaryBox = (fields: CommentFields) => (
  <View role="group" aria-label="Summary" style={styles.box}>
    <PlainText style={[styles.heading, fields.disabled && styles.disabled]}>Summary</PlainText>
    <TextWithFields {...fields} which="summary" />
    <SummaryChips comment={fields.comment} />
  </View>
);

/**
 * `pointerEvents: 'none'` makes the chips display only: touches pass through to what lies behind
 * them.
 */
const styles = StyleSheet.create({
  box: { padding: 12, gap: 8, borderRadius: 8, backgroundColor: Theme.BG_GREY },
  heading: { fontFamily: Fonts.SemiBold, fontSize: 16, color: Theme.BLACK },
  disabled: { color: Theme.DISABLED },
  chips: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 14, rowGap: 6, pointerEvents: 'none' },
});
