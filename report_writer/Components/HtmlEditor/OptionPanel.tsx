/*
 * Shows the options of one dropdown as a radio list in a modal, and on request swaps the list for
 * an editor of those options. The choice and the edited options leave through callbacks; the only
 * state held here is which of the two views is up. Saving in the editor goes back to the list,
 * while closing either view ends the whole panel through the same `onClose`.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { PlainText } from '@/components/text/PlainText';
import { Fonts, Theme } from '../../Assets/theme';
import {
  allOptions,
  isHiddenOption,
  NO_SELECTION,
  offeredOptions,
} from '../../document/inlineFields/dropdowns';
import type { NarrativeDropdown } from '../../document/types';
import { LinkButton } from '../buttons/LinkButton';
import { Touchable } from '../buttons/Touchable';
import { CustomModal } from '../modals/CustomModal';
import { OptionEditorSheet } from './OptionEditor';
import type { Variant } from './variants';

interface OptionPanelProps {
  entry: NarrativeDropdown | undefined;
  variant: Variant;
  onChooseOption(value: string): void;
  onEditDropdown(options: string[]): void;
  onClose(): void;
}

/** The picker of one dropdown, and behind it the editor of its options. Mount it while it is shown. */
export function OptionPanel({ entry, variant, onChooseOption, onEditDropdown, onClose }: OptionPanelProps) {
  const [isEditing, setEditing] = useState(false);
  if (isEditing)
    return (
      <OptionEditorSheet
        options={allOptions(entry)}
        variant={variant}
        onClose={onClose}
        onSave={(options) => {
          // The list reads its options from `entry`, so the edit shows there once the parent
          // passes the changed entry.
          onEditDropdown(options);
          setEditing(false);
        }}
      />
    );

  const stored = entry?.selected_value;
  // A hidden stored value counts as no selection, just like a missing or an empty one.
  const selected = stored && !isHiddenOption(stored) ? stored : NO_SELECTION;
  // The set drops duplicates, so that each option can serve as its own React key. It keeps the
  // order of insertion, so the row for no selection comes first where the variant offers it.
  const rows = new Set([...(variant.offersNoSelection ? [NO_SELECTION] : []), ...offeredOptions(entry)]);
  return (
    <CustomModal
      isVisible
      title="Select Option"
      isBottomSheet={variant.isBottomSheet}
      onClose={onClose}
      footer={
        <View style={styles.footer}>
          <LinkButton name="Edit options" icon="MaterialIcons/edit" onPress={() => setEditing(true)} />
        </View>
      }
    >
      <View role="radiogroup" aria-label="Options" style={styles.list}>
        {[...rows].map((option) => (
          <Touchable
            key={option}
            role="radio"
            aria-label={option.trim() || 'Empty option'}
            aria-checked={option === selected}
            onPress={() => {
              // Without an entry there is nothing to choose for, and a tap only closes the panel.
              if (entry) onChooseOption(option);
              onClose();
            }}
            style={[styles.row, option === selected && styles.chosen]}
          >
            <PlainText style={[styles.text, option === selected && styles.chosenText]}>{option}</PlainText>
          </Touchable>
        ))}
      </View>
    </CustomModal>
  );
}

const styles = StyleSheet.create({
  list: { paddingHorizontal: 16, gap: 8 },
  row: {
    minHeight: 46,
    paddingHorizontal: 12,
    paddingVertical: 8,
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: 3,
    borderColor: Theme.LIGHT_GREY,
  },
  chosen: { borderColor: Theme.SECONDARY_BLUE, backgroundColor: Theme.LIGHT_BLUE },
  text: { fontFamily: Fonts.Regular, fontSize: 16, color: Theme.DARK_GREY },
  chosenText: { color: Theme.BLUE_TEXT },
  footer: { paddingVertical: 8 },
});
