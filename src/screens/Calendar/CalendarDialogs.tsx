import { StyleSheet, View } from 'react-native';
import { CrossButton } from '@/components/buttons/CrossButton';
import { MessageSuccessFail } from '@/components/display/MessageSuccessFail';
import { SlideUpModal } from '@/components/overlays/SlideUpModal';
import { TitleAndContent } from '@/components/text/TitleAndContent';
import { useAppDispatch, useMessage } from '@/store/selectors';
import { setMessage } from '@/store/slices';
import type { ViewMode } from './useViewMode';

const DELETIONS = ['deleteInspection', 'deleteEvent', 'deleteRadon'];

/** Shows the outcome of a deletion that was started on a details page, once the calendar is back in view. */
export function DeleteResult({ isShown, onClose }: { isShown: boolean; onClose: () => void }) {
  const dispatch = useAppDispatch();
  const { reference = '', success, message } = useMessage();
  const close = () => {
    dispatch(setMessage({}));
    onClose();
  };
  return (
    <MessageSuccessFail
      visibleModal={isShown && DELETIONS.includes(reference) && Boolean(message)}
      onClickCloseButton={close}
      messageTypeSuccess={success}
      message={message}
    />
  );
}

const counted: Record<ViewMode, string[]> = {
  cal: ['Scheduled Inspections', 'Scheduled Other Events', 'Appointments with duration'],
  map: ['Scheduled Inspections with a valid address'],
};

interface CountExplainedProps {
  isOpen: boolean;
  mode: ViewMode;
  onClose: () => void;
}

/** Which appointments the number above the day stands for. */
export const CountExplained = ({ isOpen, mode, onClose }: CountExplainedProps) => (
  <SlideUpModal aria-label="Appointment count" visible={isOpen} onDismiss={onClose}>
    <View style={styles.content}>
      <View style={styles.close}>
        <CrossButton onPress={onClose} />
      </View>
      <TitleAndContent
        title="Appointment count includes:"
        content={counted[mode]}
        bullet
        style={styles.list}
      />
    </View>
  </SlideUpModal>
);

const styles = StyleSheet.create({
  content: { paddingHorizontal: 16, paddingBottom: 40 },
  close: { alignItems: 'flex-end' },
  list: { marginTop: 0 },
});
