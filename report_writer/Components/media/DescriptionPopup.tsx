/*
 * Takes a caption for one media item and hands the result back through `onSubmit`. The typed text
 * is local state that starts as `caption`, and comparing the two enables Save and decides whether
 * closing asks first. Saving does not call `onClose`, so the owner has to take the popup away once
 * it gets the text.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { useAskBeforeLoss } from '@/components/hooks/useAskBeforeLoss';
import { PlainText } from '@/components/text/PlainText';
import { Theme } from '../../Assets/theme';
import { PlainColorButton } from '../buttons/buttons';
import { TextInputWithLabel } from '../inputs/TextInputWithLabel';
import { CustomModal } from '../modals/CustomModal';

interface DescriptionPopupProps {
  caption: string;
  /** Gets the text as typed, and an empty one when the caption is to go. Not called for an unchanged caption. */
  onSubmit: (caption: string) => void;
  onClose: () => void;
}

export function DescriptionPopup({ caption, onSubmit, onClose }: DescriptionPopupProps) {
  const [typed, setTyped] = useState(caption);
  const { closeAfterAsking } = useAskBeforeLoss(typed !== caption);
  const save = () => {
    // Text of nothing but spaces becomes '', which removes the caption. Other text keeps its outer
    // spaces, because the trimmed copy is only tested.
    const next = typed.trim() ? typed : '';
    if (next !== caption) onSubmit(next);
  };
  return (
    <CustomModal
      isVisible
      title="Add caption"
      onClose={() => closeAfterAsking(onClose)}
      footer={<PlainColorButton name="Save" disabled={typed === caption} onItemClick={save} />}
    >
      <PlainText style={styles.note}>This will appear in the report.</PlainText>
      <TextInputWithLabel label="Caption" defaultValue={caption} onChange={setTyped} style={styles.field} />
    </CustomModal>
  );
}

const styles = StyleSheet.create({
  note: { marginHorizontal: 16, marginBottom: 16, fontSize: 15, color: Theme.DISABLED },
  field: { marginHorizontal: 16 },
});
