/*
 * Shows a control's options as check boxes and offers a sheet for adding one. Ticks and additions
 * both go through `save`, which sends a single change for the control named by `which`. The boxes
 * are drawn from the control in the props, so a tick shows once the document has changed.
 */
import { memo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { LinkButton } from '../../Components/buttons/LinkButton';
import { CheckBox } from '../../Components/inputs/CheckBox';
import { TextSheet } from '../../Components/modals/TextSheet';
import { live, type Place } from '../../document/find';
import {
  AddDescription,
  addOption,
  chooseOption,
  type OptionChange,
  optionKey,
  optionRefusal,
  optionsOf,
} from '../../document/lines/options';
import type { InputControl } from '../../document/types';
import { useReportNavigation } from '../../navigation/hooks';
import { useEdit } from '../../store/hooks';
import { ItemWithDescription, Section } from './rows';

interface OptionSectionProps {
  at: Place;
  /** Missing for a line that has no "Description" yet. */
  control: InputControl | undefined;
}

/** The options of a "Description" or an "Additional Input". Each tap saves. */
export const OptionSection = memo(function OptionSection({ at, control }: OptionSectionProps) {
  const navigation = useReportNavigation();
  const edit = useEdit('Description, saveItem');
  const [isAdding, setAdding] = useState(false);
  const [isSaving, setSaving] = useState(false);
  // Outlives the sheet: only a successful DONE clears it.
  const [text, setText] = useState('');
  const [error, setError] = useState<string>();
  // Without a control there is no uuid, and the type alone tells the save and the editor what is
  // meant.
  const which = { type: control?.type ?? 'Description', uuid: control?.uuid };
  // Only a missing control is titled "Description". One with a null prompt gets an empty title.
  const title = control ? (control.prompt ?? '') : 'Description';
  const options = optionsOf(control);

  const save = (change: OptionChange) => edit(AddDescription(at, which, [change]));
  // Clears the error so that an old refusal doesn't greet the next opening. The text stays.
  const close = () => {
    setAdding(false);
    setError(undefined);
  };
  const add = async () => {
    // The new text is checked trimmed, against the options the control has now. A refusal leaves
    // the sheet open and saves nothing.
    const refusal = optionRefusal(text.trim(), options);
    // Set before the return, so a text that passes also removes the message of an earlier try.
    setError(refusal);
    if (refusal) return;
    setSaving(true);
    const isSaved = await save(addOption(text, 'true'));
    setSaving(false);
    // A failed save keeps the sheet open with its text for another try.
    if (!isSaved) return;
    setText('');
    close();
  };
  return (
    <Section name={title}>
      <ItemWithDescription
        title={title}
        onPressItem={() => navigation.navigate('EditMaterial', { at, which })}
      />
      <View style={styles.columns}>
        {live(options.values).map((option) => (
          <CheckBox
            key={optionKey(option)}
            name={option.value}
            checked={Boolean(option.is_selected)}
            onItemClick={(isChosen) => save(chooseOption(optionKey(option), isChosen))}
            customStyle={styles.option}
          />
        ))}
      </View>
      <LinkButton name="Add new" onPress={() => setAdding(true)} />
      {isAdding && (
        <TextSheet
          title="Add new option"
          label="Description"
          value={text}
          onChange={setText}
          error={error}
          isSaving={isSaving}
          onSubmit={add}
          keepsText
          onClose={close}
        />
      )}
    </Section>
  );
});

const styles = StyleSheet.create({
  columns: { marginHorizontal: 16, flexDirection: 'row', flexWrap: 'wrap' },
  option: { width: '50%', paddingRight: 8, paddingVertical: 4, gap: 10 },
});
