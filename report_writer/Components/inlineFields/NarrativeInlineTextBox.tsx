/*
 * Edits a text field of a narrative through a draft: each keystroke passes through `typable`, and
 * leaving the box commits. The commit carries the field's `id` and `nth` along with the value, so
 * that the receiver can tell which box it belongs to. Without `onCommit` the input is not editable
 * and a commit does nothing.
 */
import { StyleSheet } from 'react-native';
import { Theme } from '../../Assets/theme';
import { type InlineField, typable } from '../../document/inlineFields/markup';
import type { TextBoxValue } from '../../document/inlineFields/storedText';
import { TextInputWithLabel } from '../inputs/TextInputWithLabel';
import { useFieldDraft } from './useFieldDraft';

interface NarrativeInlineTextBoxProps {
  field: InlineField;
  /** Without it the box is read-only. */
  onCommit?(box: TextBoxValue): void;
}

export function NarrativeInlineTextBox({ field, onCommit }: NarrativeInlineTextBoxProps) {
  const draft = useFieldDraft(field.value, (value) => onCommit?.({ id: field.id, nth: field.nth, value }));
  return (
    <TextInputWithLabel
      aria-label="Text input"
      autoFocus={false}
      editable={Boolean(onCommit)}
      value={draft.text}
      onChange={(text) => draft.type(typable(text))}
      onBlur={draft.commit}
      style={styles.field}
      inputViewStyle={styles.box}
    />
  );
}

const styles = StyleSheet.create({
  // The margin takes back the room of the error line, which is always empty here.
  field: { maxWidth: 480, marginBottom: -23 },
  box: { borderRadius: 8, borderColor: Theme.TextInputOutline_GREY },
});
