/*
 * Holds a dialog that asks for a single text, and the button with a plus sign that can lead to
 * such a dialog. Neither keeps state: the parent owns the typed text, the error and the loading
 * flag, and decides whether the dialog is mounted.
 */
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { PlainText } from '@/components/text/PlainText';
import { Fonts, Theme } from '../../Assets/theme';
import { PlainColorButton } from '../buttons/buttons';
import { Touchable } from '../buttons/Touchable';
import { TextInputWithLabel } from '../inputs/TextInputWithLabel';
import { CustomModal } from '../modals/CustomModal';

interface AddNewOptionProps {
  title?: string;
  /**
   * Shown as it is, so typing has no lasting effect unless `getValue` stores the text and the
   * parent passes it back.
   */
  value: string;
  getValue: (text: string) => void;
  errorMsg?: string;
  /**
   * Handed to the DONE button while the parent saves. The dialog does not close itself afterwards;
   * the parent has to unmount it.
   */
  showSaveButtonLoading?: boolean;
  /** DONE. */
  onPress: () => void;
  /**
   * Has to unmount the dialog, because `isVisible` is fixed to true.
   */
  onClose: () => void;
}

/** Asks for the text of an option. It shows while it is mounted. */
export const AddNewOption = ({
  title = 'Add new option',
  value,
  getValue,
  errorMsg,
  showSaveButtonLoading,
  onPress,
  onClose,
}: AddNewOptionProps) => (
  <CustomModal
    isVisible
    title={title}
    onClose={onClose}
    footer={<PlainColorButton name="DONE" loading={showSaveButtonLoading} onItemClick={onPress} />}
  >
    <TextInputWithLabel
      label="Description"
      value={value}
      onChange={getValue}
      errorMsg={errorMsg}
      style={styles.field}
    />
  </CustomModal>
);

interface AddNewButtonProps {
  /**
   * Both the visible text and the name for screen readers.
   */
  name?: string;
  onPress: () => void;
  customStyles?: StyleProp<ViewStyle>;
}

export const AddNewButton = ({ name = 'Add new', onPress, customStyles }: AddNewButtonProps) => (
  <Touchable aria-label={name} onPress={onPress} style={[styles.button, customStyles]}>
    <Icon name="MaterialIcons/add-circle-outline" color={Theme.SECONDARY_BLUE} />
    <PlainText style={styles.name}>{name}</PlainText>
  </Touchable>
);

const styles = StyleSheet.create({
  field: { marginTop: 8, marginHorizontal: 16 },
  button: { minHeight: 48, marginHorizontal: 16, flexDirection: 'row', alignItems: 'center', gap: 10 },
  name: { fontFamily: Fonts.SemiBold, fontSize: 16, color: Theme.SECONDARY_BLUE },
});
