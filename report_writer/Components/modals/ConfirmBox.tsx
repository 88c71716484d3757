/*
 * Puts a question with two answers into a `CustomModal` that is centred on phones as well. It has
 * no state of its own, so the owner must unmount it in `onClose`. Cancelling and closing call
 * `onClose` alone, while the action button runs `onConfirm` before it.
 */
import { StyleSheet, View } from 'react-native';
import { PlainText } from '@/components/text/PlainText';
import { Theme } from '../../Assets/theme';
import { BorderLessButton } from '../buttons/buttons';
import { CustomModal } from './CustomModal';

interface ConfirmBoxProps {
  title: string;
  text?: string;
  /** The button's label. */
  action?: string;
  onConfirm: () => void;
  /** Also after `onConfirm`. */
  onClose: () => void;
}

/** The question before a part of the report or a signature is given up. It shows while it is mounted. */
export function ConfirmBox({ title, text, action = 'Delete', onConfirm, onClose }: ConfirmBoxProps) {
  // `onConfirm` is not awaited: work that it starts goes on after the box has closed. If it
  // throws, `onClose` is not reached.
  const confirm = () => {
    onConfirm();
    onClose();
  };
  return (
    <CustomModal
      isVisible
      isBottomSheet={false}
      title={title}
      onClose={onClose}
      customStylesInner={styles.dialog}
      footer={
        <View style={styles.buttons}>
          <BorderLessButton name="Cancel" onItemClick={onClose} customStyle={styles.button} />
          <BorderLessButton
            name={action}
            color={Theme.ERROR_RED}
            onItemClick={confirm}
            customStyle={styles.button}
          />
        </View>
      }
    >
      {text ? <PlainText style={styles.text}>{text}</PlainText> : null}
    </CustomModal>
  );
}

/**
 * These widths come after the modal's own and replace them. In a space 390 wide the box takes 343,
 * and from about 591 on it stays at 520.
 */
const styles = StyleSheet.create({
  dialog: { width: '88%', maxWidth: 520 },
  text: { marginHorizontal: 16, marginTop: 4, fontSize: 16, lineHeight: 23, color: Theme.DARKEST_GREY },
  buttons: { flexDirection: 'row', justifyContent: 'flex-end', padding: 8 },
  button: { margin: 0 },
});
