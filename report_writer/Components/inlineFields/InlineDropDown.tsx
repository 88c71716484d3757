/*
 * Shows one dropdown of a narrative, found by `id`, as a field that takes either an offered option
 * or free text. Typed text is held in a draft and reported when focus leaves, while a picked
 * option is reported at once. Both paths end in `select`, which passes `onChange` a function on
 * the list of dropdowns. The option editor opens from the same list and saves through `onChange`
 * too.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { PlainText } from '@/components/text/PlainText';
import { Fonts, Theme } from '../../Assets/theme';
import {
  allOptions,
  findDropdown,
  NO_SELECTION,
  offeredOptions,
  withOptions,
  withSelection,
} from '../../document/inlineFields/dropdowns';
import type { DropdownsChange } from '../../document/narrative/texts';
import type { NarrativeDropdown } from '../../document/types';
import { OptionEditorSheet } from '../HtmlEditor/OptionEditor';
import { MultiSelectDropDownWithTitleNarrative } from '../lists/titledFields';
import { useFieldDraft } from './useFieldDraft';

interface InlineDropDownProps {
  id: string;
  dropdowns: NarrativeDropdown[] | undefined;
  onChange(change: DropdownsChange): void;
  /** Its options can't be edited, and each key is reported. */
  fromLibrary?: boolean;
  disabled?: boolean;
}

const EditOptions = () => (
  <View style={styles.edit}>
    <Icon name="MaterialIcons/edit" size={18} color={Theme.SECONDARY_BLUE} />
    <PlainText style={styles.editText}>Edit options</PlainText>
  </View>
);

export function InlineDropDown({ id, dropdowns, onChange, fromLibrary, disabled }: InlineDropDownProps) {
  const [isEditing, setEditing] = useState(false);
  const entry = findDropdown(dropdowns, id);
  // The position serves as the id, so it is valid only for this render's list; what gets stored is
  // the text.
  const options = offeredOptions(entry).map((item, index) => ({ id: index, item }));
  // Undefined when the stored value is free text that is not among the offered options.
  const chosen = options.find(({ item }) => item === entry?.selected_value);
  const select = (value: string) => onChange((list) => withSelection(list, id, value));
  // A selected empty option shows as `NO_SELECTION`, and a free text shows as it is. Below,
  // `value` tests the item and not the id, because the first option's id is 0.
  const draft = useFieldDraft(chosen?.item === '' ? NO_SELECTION : (entry?.selected_value ?? ''), select);
  return (
    <>
      <MultiSelectDropDownWithTitleNarrative
        aria-label="Dropdown"
        data={options}
        labelField="item"
        valueField="id"
        value={chosen?.item ? [chosen.id] : []}
        dropDownCustomValue={draft.text}
        selectTextOnFocus={draft.text === NO_SELECTION}
        search={false}
        isDisabled={disabled}
        onSelect={(_, { item }) => {
          // The draft goes first, so that text typed before the pick is not left to be committed
          // over it.
          draft.discard();
          select(item);
        }}
        saveOnetimeDropdownString={fromLibrary ? select : draft.type}
        onTriggerRemoveFocus={draft.commit}
        showAddOption={!fromLibrary}
        AddNewButton={EditOptions}
        addNewButtonPress={() => {
          // Typed text is committed before the editor opens on top of the field.
          draft.commit();
          setEditing(true);
        }}
        customStyle={styles.box}
      />
      {isEditing && (
        <OptionEditorSheet
          options={allOptions(entry)}
          onSave={(edited) => {
            // Saving passes a function on the list, not the options seen in this render, so it is
            // applied to whatever list the receiver holds.
            onChange((list) => withOptions(list, id, edited, NO_SELECTION));
            setEditing(false);
          }}
          onClose={() => setEditing(false)}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  box: { maxWidth: 480, marginVertical: 0 },
  edit: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  editText: { fontFamily: Fonts.SemiBold, fontSize: 16, color: Theme.SECONDARY_BLUE },
});
