/*
 * Provides the frame of a comment's form and the check box that offers to save the comment to the
 * template. The frame owns no input: the parent supplies the fields as children, says whether
 * there is anything to lose, and does the saving. Both SAVE buttons call the same `onSave`, and
 * both ways of closing run through one question about unsaved input.
 */
import type { ReactNode, Ref } from 'react';
import { type ScrollViewInstance, StyleSheet, View } from 'react-native';
import { useAskBeforeLoss } from '@/components/hooks/useAskBeforeLoss';
import { FormScroll } from '@/components/inputs/FormScroll';
import { notices } from '@/platform/notices';
import { Theme } from '../../Assets/theme';
import type { Place } from '../../document/find';
import { useMasterLine } from '../../store/useMasterLine';
import { BorderLessButton, PlainColorButton } from '../buttons/buttons';
import { IconButton } from '../buttons/IconButton';
import { CheckBox } from '../inputs/CheckBox';
import { CustomModalSmall } from '../modals/CustomModal';
import { Title } from '../text/titles';

interface CommentSheetProps {
  title: string;
  /** Closing it then asks first. */
  hasInput: boolean;
  /**
   * Disables the upper SAVE and shows the lower one as loading.
   */
  isSaving: boolean;
  onSave(): void;
  /**
   * Called only once closing is settled. It must unmount the sheet, which is otherwise always
   * visible.
   */
  onClose(): void;
  children: ReactNode;
  /** The check boxes under the lower SAVE. */
  boxes?: ReactNode;
  scrollRef?: Ref<ScrollViewInstance>;
}

/** The frame of a comment's form, with SAVE at its top and at its end. It shows while it is mounted. */
export function CommentSheet({
  title,
  hasInput,
  isSaving,
  onSave,
  onClose,
  children,
  boxes,
  scrollRef,
}: CommentSheetProps) {
  // The guard is lifted during a save, so that a sheet which closes as part of saving does not ask
  // about input that is already on its way.
  const { closeAfterAsking } = useAskBeforeLoss(hasInput && !isSaving);
  // Shared by the close icon and the modal's own `onClose`. Passing `onClose` directly to either
  // would skip the question.
  const close = () => closeAfterAsking(onClose);
  return (
    <CustomModalSmall isVisible fill disableSwipe showCloseIcon={false} aria-label={title} onClose={close}>
      <View style={styles.bar}>
        <IconButton icon="MaterialIcons/close" label="Close" size={26} color={Theme.GREY} onPress={close} />
        <Title name={title} customStyle={styles.heading} />
        <BorderLessButton name="SAVE" disabled={isSaving} onItemClick={onSave} customStyle={styles.topSave} />
      </View>
      <FormScroll ref={scrollRef} contentContainerStyle={styles.content}>
        {children}
        <PlainColorButton name="SAVE" loading={isSaving} onItemClick={onSave} customStyle={styles.save} />
        <View style={styles.boxes}>{boxes}</View>
      </FormScroll>
    </CustomModalSmall>
  );
}

interface SaveToTemplateProps {
  at: Place;
  checked: boolean;
  onChange(checked: boolean): void;
}

export function SaveToTemplate({ at, checked, onChange }: SaveToTemplateProps) {
  // A line that has no master line, or one that takes no comments, counts as unavailable.
  const isAvailableInTemplate = Boolean(useMasterLine(at)?.takesComments);
  // When unavailable, the box stays pressable but greyed, and a press explains itself with a toast
  // instead of calling `onChange`. `checked` is still drawn as given, so the parent decides its
  // value in that case.
  return (
    <CheckBox
      name="Save to template"
      checked={checked}
      onItemClick={isAvailableInTemplate ? onChange : () => notices.toast('Action unavailable', 'short')}
      customStyleText={!isAvailableInTemplate && styles.unavailable}
    />
  );
}

/**
 * The title takes the free width between the close icon and the upper SAVE, and its vertical
 * margins are cleared to keep the bar low.
 */
const styles = StyleSheet.create({
  bar: { paddingHorizontal: 4, flexDirection: 'row', alignItems: 'center' },
  heading: { flex: 1, marginHorizontal: 4, marginTop: 0, marginBottom: 0 },
  topSave: { margin: 0 },
  content: { paddingHorizontal: 16, paddingTop: 8, paddingBottom: 24 },
  save: { marginHorizontal: 0, marginBottom: 6 },
  boxes: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 24 },
  unavailable: { color: Theme.DISABLED },
});
