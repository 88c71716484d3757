import { StyleSheet } from 'react-native';
import { useFirstFocus } from '@/components/hooks/useFirstFocus';
import { QavInput } from '@/components/inputs/QavInput';
import { styleProp } from '@/components/inputs/typedText';
import { ORDER_DETAILS_CARD_VALUE } from '@/foundation/constants/componentTypes';
import { siteColors } from '@/styles/appColors';

interface NoteFieldProps {
  text: string;
  onChange: (text: string) => void;
}

/** Focused when its sheet opens. The return key closes the keyboard: a note has no line breaks. */
export const NoteField = ({ text, onChange }: NoteFieldProps) => (
  <QavInput
    ref={useFirstFocus(true)}
    autoFocus
    aria-label="Notes"
    placeholder="Notes"
    placeholderTextColor={siteColors.darkGrey}
    multiline
    submitBehavior="blurAndSubmit"
    returnKeyType="done"
    textAlignVertical="top"
    value={text}
    onChangeText={onChange}
    style={[styleProp[ORDER_DETAILS_CARD_VALUE], styles.field]}
  />
);

const styles = StyleSheet.create({
  field: {
    height: 120,
    padding: 12,
    borderWidth: 1,
    borderColor: siteColors.lighterGrey,
    borderRadius: 5,
  },
});
