/*
 * Shows one of a comment's two texts as words interleaved with working fields. The stored text is
 * split into the words before the first field and a list of fields, each paired with the words
 * after it, and these are drawn in that order. Input is not kept here: it goes out through the
 * callbacks together with `which`, and the new text comes back through `comment`. When collapsed,
 * the measured height of the leading words decides how much of the rest is shown.
 */
import { Fragment, useMemo, useState } from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';
import { PlainText } from '@/components/text/PlainText';
import { Theme } from '../../Assets/theme';
import type { InlineField } from '../../document/inlineFields/markup';
import type { TextBoxValue } from '../../document/inlineFields/storedText';
import {
  type DropdownsChange,
  dropdownsOf,
  splitAtFields,
  storedText,
  type WhichText,
} from '../../document/narrative/texts';
import type { NarrativeComment } from '../../document/types';
import { InlineDropDown } from './InlineDropDown';
import { NarrativeInlineTextBox } from './NarrativeInlineTextBox';

/** A comment, and where the input of its fields goes. */
export interface CommentFields {
  comment: NarrativeComment;
  onDropdowns(which: WhichText, change: DropdownsChange): void;
  /** Without it the text boxes are read-only. */
  onTextBox?(which: WhichText, box: TextBoxValue): void;
  fromLibrary?: boolean;
  disabled?: boolean;
}

/**
 * Serves both as the style's line height and as the divisor that turns a measured height into
 * lines, so the two cannot drift apart: a height of 48 gives 48 / 24 = 2 lines.
 */
const LINE_HEIGHT = 24;

/** Stays the same when a pull puts another field in front, so that typing goes on. */
const keyOf = ({ kind, id, nth, index }: InlineField) => (id ? `${kind} ${id} ${nth}` : index);

/** One of a comment's two texts, with working fields. Collapsed, it shows about four lines. */
export function TextWithFields({
  comment,
  which,
  isCollapsed = false,
  onDropdowns,
  onTextBox,
  fromLibrary,
  disabled,
}: CommentFields & { which: WhichText; isCollapsed?: boolean }) {
  const stored = storedText(comment, which);
  // Split again only when the stored text changes, not on each layout or collapse.
  const { lead, rest } = useMemo(() => splitAtFields(stored), [stored]);
  // Lines the leading words took at their last layout. It is 0 until then, so a collapsed text
  // first draws as if it had no lead and settles after measuring.
  const [measured, setMeasured] = useState(0);
  // A dropdown anywhere in the text lowers the lead's limit to two lines, which keeps the first
  // field visible when collapsed.
  const mostLines = rest.some(({ field }) => field.kind === 'dropdown') ? 2 : 4;
  // Capped because an expanded text measures at full height: ten lines still count as 4, or as 2
  // with a dropdown.
  const leadLines = lead ? Math.min(measured, mostLines) : 0;
  // Collapsed, at most the first field stays, and only under a lead of up to two lines. A lead of
  // three or four lines uses up the room by itself.
  const shown = isCollapsed ? rest.slice(0, leadLines <= 2 ? 1 : 0) : rest;

  // Collapsed, the words after the field get what the lead left of two lines: one line after a
  // lead of one, and nothing after a lead of two, where the count is 0 and null is drawn.
  const words = (text: string, collapsedLines: number, onLayout?: ViewProps['onLayout']) =>
    text && (!isCollapsed || collapsedLines > 0) ? (
      <View onLayout={onLayout} style={styles.words}>
        <PlainText
          numberOfLines={isCollapsed ? collapsedLines : undefined}
          style={[styles.text, disabled && styles.disabled]}
        >
          {text}
        </PlainText>
      </View>
    ) : null;
  return (
    <View style={styles.column}>
      {words(lead, mostLines, ({ nativeEvent }) =>
        setMeasured(Math.round(nativeEvent.layout.height / LINE_HEIGHT)),
      )}
      {shown.map(({ field, text }) => (
        <Fragment key={keyOf(field)}>
          {field.kind === 'dropdown' ? (
            <InlineDropDown
              id={field.id}
              dropdowns={dropdownsOf(comment, which)}
              onChange={(change) => onDropdowns(which, change)}
              fromLibrary={fromLibrary}
              disabled={disabled}
            />
          ) : (
            <NarrativeInlineTextBox field={field} onCommit={onTextBox && ((box) => onTextBox(which, box))} />
          )}
          {words(text, 2 - leadLines)}
        </Fragment>
      ))}
    </View>
  );
}

// A press on the words reaches the card behind them.
const styles = StyleSheet.create({
  column: { gap: 6, pointerEvents: 'box-none' },
  words: { pointerEvents: 'none' },
  text: { fontSize: 17, lineHeight: LINE_HEIGHT, color: Theme.DARKEST_GREY },
  disabled: { color: Theme.DISABLED },
});
