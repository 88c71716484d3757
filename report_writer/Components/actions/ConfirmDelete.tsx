/*
 * Asks a yes-or-no question in a centred modal that holds no state of its own. Cancel and the
 * modal's own close both go straight to `onClose`, while the red button runs `onDelete` first.
 * `isVisible` is fixed to true, so the parent has to unmount the dialog in `onClose` to make it go
 * away.
 */
import { StyleSheet, View } from 'react-native';
import { PlainText } from '@/components/text/PlainText';
import { Theme } from '../../Assets/theme';
import { BorderLessButton } from '../buttons/buttons';
import { CustomModal } from '../modals/CustomModal';

interface ConfirmDeleteProps {
  title: string;
  text?: string;
  /** The button's label. */
  action?: string;
  onDelete: () => void;
  /** Also after `onDelete`. */
  onClose: () => void;
}

/** The question before a template, category, line or comment is deleted. It shows while it is mounted. */
export function ConfirmDelete({ title, text, action = 'Delete', onDelete, onClose }: ConfirmDeleteProps) {
  // `onDelete` is not awaited: the dialog closes as soon as it returns. If it throws, `onClose` is
  // not reached.
  const confirm = () => {
    onDelete();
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

const styles = StyleSheet.create({
  dialog: { width: '88%', maxWidth: 520 },
  text: { marginHorizontal: 16, marginTop: 4, fontSize: 16, lineHeight: 23, color: Theme.DARKEST_GREY },
  buttons: { flexDirection: 'row', justifyContent: 'flex-end', padding: 8 },
  button: { margin: 0 },
});
