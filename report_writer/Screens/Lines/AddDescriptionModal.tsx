/*
 * Lets the user tick a control's options and add new ones. The mode is fixed on opening: either
 * the first change is saved and closes the sheet, or changes gather locally and are saved together
 * at the end. Adding happens in a text sheet that takes the place of the list, and its result goes
 * through the same step as a tap, so it follows the same mode.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { PlainText } from '@/components/text/PlainText';
import { Theme } from '../../Assets/theme';
import { PlainColorButton } from '../../Components/buttons/buttons';
import { LinkButton } from '../../Components/buttons/LinkButton';
import { DropItem } from '../../Components/inputs/DropItem';
import { CustomModal } from '../../Components/modals/CustomModal';
import { TextSheet } from '../../Components/modals/TextSheet';
import { findControl, live, type Place, type WhichControl } from '../../document/find';
import {
  AddDescription,
  addOption,
  chooseOption,
  isChosen,
  type OptionChange,
  optionKey,
  optionRefusal,
  optionsOf,
} from '../../document/lines/options';
import { useDocument, useEdit } from '../../store/hooks';

interface AddDescriptionModalProps {
  at: Place;
  which: WhichControl;
  /** The name of the line, when it is a question of "Inspection Details". */
  question?: string;
  onClose: () => void;
}

/** The options of a control. With none chosen yet, the first tap saves; else DONE or closing does. */
export function AddDescriptionModal({ at, which, question, onClose }: AddDescriptionModalProps) {
  const edit = useEdit('LineItem, SaveDescription');
  const control = useDocument((report) => findControl(report, at, which));
  const [changes, setChanges] = useState<OptionChange[]>([]);
  const options = optionsOf(control, changes);
  // Kept as state so that it holds the value of the first render. Otherwise the first tick could
  // change the mode while the sheet is open.
  const [isImmediate] = useState(options.data.length === 0);
  const [isAdding, setAdding] = useState(false);
  const [text, setText] = useState('');
  const [error, setError] = useState<string>();

  // Closes without waiting for the disk, which takes a while for a large report. A failed write is tried again.
  const save = (all = changes) => {
    void edit(AddDescription(at, which, all, question));
    onClose();
  };
  // In immediate mode the change is passed straight to save, because a state update made just
  // before would not yet be visible there.
  const apply = (change: OptionChange) => (isImmediate ? save([change]) : setChanges([...changes, change]));
  const stopAdding = () => {
    setAdding(false);
    setText('');
    setError(undefined);
  };
  const add = () => {
    // A blank answer to a question gets a message of its own; otherwise optionRefusal decides,
    // with the pending changes already counted in.
    const refusal =
      question !== undefined && !text.trim() ? 'Please fill the field' : optionRefusal(text, options);
    // The sheet stays open with the typed text, so that it can be corrected.
    if (refusal) return setError(refusal);
    // Resets the sheet's state, yet the text used on the next line is still the typed one, since
    // this closure keeps the value of its render.
    stopAdding();
    apply(addOption(text));
  };

  if (isAdding)
    return (
      <TextSheet
        title="Add Description"
        label="Description"
        value={text}
        onChange={setText}
        error={error}
        onSubmit={add}
        onClose={stopAdding}
      />
    );
  return (
    <CustomModal
      isVisible
      title="Choose Description"
      onClose={() => save()}
      footer={!isImmediate && <PlainColorButton name="DONE" onItemClick={() => save()} />}
    >
      <PlainText style={styles.hint}>Default choices editable from the portal.</PlainText>
      {live(options.values).map((option) => {
        // Includes pending changes, so a second tap on the same row asks for the opposite of the
        // first.
        const checked = isChosen(options, option);
        return (
          <DropItem
            key={optionKey(option)}
            item={option.value}
            selectedItem={checked}
            onClickSelectedItem={() => apply(chooseOption(optionKey(option), !checked))}
            customStyle={styles.row}
          />
        );
      })}
      <LinkButton name="Add new" onPress={() => setAdding(true)} style={isImmediate && styles.last} />
    </CustomModal>
  );
}

const styles = StyleSheet.create({
  hint: { marginHorizontal: 16, marginBottom: 8, fontSize: 15, color: Theme.PRIMARY_GREY },
  row: { marginHorizontal: 16 },
  last: { marginBottom: 12 },
});
