/*
 * Edits the answer to one inspection question. The line is looked up in the report document at the
 * given place, and its type picks the editor: a CheckBox line goes to the choices modal, other
 * types to a text field, which gains a unit selector for a Temperature line. Typed text and unit
 * stay in local state until DONE hands them to the store as one edit, and the sheet closes after
 * that edit reports success.
 */
import { useState } from 'react';
import { Platform, StyleSheet, View } from 'react-native';
import { useAskBeforeLoss } from '@/components/hooks/useAskBeforeLoss';
import { Icon } from '@/components/icons/Icon';
import { PlainText } from '@/components/text/PlainText';
import { Theme } from '../../Assets/theme';
import { PlainColorButton } from '../../Components/buttons/buttons';
import { Touchable } from '../../Components/buttons/Touchable';
import { TextInputWithLabel } from '../../Components/inputs/TextInputWithLabel';
import { CustomModal } from '../../Components/modals/CustomModal';
import { findLine, type Place } from '../../document/find';
import {
  canBecomeTemperature,
  setAnswer,
  typedAnswer,
  whichAnswer,
} from '../../document/lines/detailAnswers';
import type { ReportLine } from '../../document/types';
import { useDocument, useEdit } from '../../store/hooks';
import { AddDescriptionModal } from './AddDescriptionModal';

/**
 * State and setAnswer work with the sign, while the key is just the label on the radio button.
 */
const UNITS = { Celsius: '°C', Fahrenheit: '°F' };

// Only Android's number pad has a minus.
const SIGNED_NUMBERS = Platform.OS === 'android' ? 'numeric' : 'numbers-and-punctuation';

interface SheetProps {
  at: Place;
  onClose: () => void;
}

/** Answers a question of "Inspection Details", in the line's format. */
export function DropDownSelection({ at, onClose }: SheetProps) {
  // Read through the store hook, so the sheet draws nothing when the place doesn't lead to a line.
  const line = useDocument((report) => findLine(report, at));
  if (!line) return null;
  return line.type === 'CheckBox' ? (
    <AddDescriptionModal at={at} which={whichAnswer(line)} question={line.prompt ?? ''} onClose={onClose} />
  ) : (
    <TypedAnswer at={at} line={line} onClose={onClose} />
  );
}

function TypedAnswer({ at, line, onClose }: SheetProps & { line: ReportLine }) {
  const edit = useEdit('InspectionDetails, saveChanges');
  // Read once at mount as the baseline for unsaved input. A change to the line that arrives while
  // the sheet is open replaces neither this baseline nor the typed text.
  const [opened] = useState(() => typedAnswer(line));
  const [text, setText] = useState(opened.text);
  const [unit, setUnit] = useState(opened.unit);
  const [error, setError] = useState('');
  const [isSaving, setSaving] = useState(false);
  const { closeAfterAsking } = useAskBeforeLoss(text !== opened.text && !isSaving);
  const isTemperature = line.type === 'Temperature';

  // A temperature keystroke that can't lead to a valid reading is dropped, and the field keeps its
  // old text. The prefix test lets a stored "n/a" be shortened to "n/", since "n/a" starts with
  // it.
  const type = (typed: string) => {
    setError('');
    if (!isTemperature) setText(typed);
    // Deleting is always allowed: a stored reading may be no number.
    else if (canBecomeTemperature(typed.trim()) || text.startsWith(typed)) setText(typed.trim());
  };
  const save = async () => {
    // A temperature needs at least one digit, so a lone "-" is refused with the message and
    // nothing is sent to the store.
    if (isTemperature ? !/\d/.test(text) : !text) return setError('Please fill the field');
    setError('');
    // After a successful save this stays true, which keeps the question about unsaved input quiet
    // while the sheet closes. A failed save sets it back, so the text is guarded again and DONE
    // can be pressed once more.
    setSaving(true);
    if (await edit(setAnswer(at, line, text, unit))) onClose();
    else setSaving(false);
  };
  return (
    <CustomModal
      isVisible
      title="Add Description"
      onClose={() => closeAfterAsking(onClose)}
      footer={<PlainColorButton name="DONE" loading={isSaving} onItemClick={save} />}
    >
      <TextInputWithLabel
        aria-label={line.prompt}
        value={text}
        onChange={type}
        errorMsg={error}
        {...(isTemperature && { multiline: false, keyboardType: SIGNED_NUMBERS, onSubmitEditing: save })}
        style={styles.field}
      />
      {isTemperature && (
        <View role="radiogroup" aria-label="Unit" style={styles.units}>
          {Object.entries(UNITS).map(([label, sign]) => (
            <Touchable
              key={sign}
              role="radio"
              aria-label={label}
              aria-checked={sign === unit}
              onPress={() => setUnit(sign)}
              style={styles.unit}
            >
              <Icon
                name={
                  sign === unit
                    ? 'MaterialIcons/radio-button-checked'
                    : 'MaterialIcons/radio-button-unchecked'
                }
                color={sign === unit ? Theme.BLACK : Theme.DISABLED}
              />
              <PlainText style={styles.label}>{label}</PlainText>
            </Touchable>
          ))}
        </View>
      )}
    </CustomModal>
  );
}

const styles = StyleSheet.create({
  field: { marginTop: 8, marginHorizontal: 16 },
  units: { marginHorizontal: 16, flexDirection: 'row' },
  unit: { flex: 1, minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 10 },
  label: { fontSize: 16, color: Theme.BLACK },
});
