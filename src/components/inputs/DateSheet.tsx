import type { ComponentProps } from 'react';
import { StyleSheet, View } from 'react-native';
import { TextLink } from '@/components/buttons/TextLink';
import { SlideUpModal } from '@/components/overlays/SlideUpModal';
import { DatePicker } from './DatePicker';

interface DateSheetProps extends ComponentProps<typeof DatePicker> {
  /** What screen readers call the sheet. */
  name: string;
  isOpen: boolean;
  /** The texts of the two links: the left one dismisses or clears, the right one confirms. */
  links: [string, string];
  onDismiss: () => void;
  /** Called by the left link instead of `onDismiss`. */
  onClear?: () => void;
  onConfirm: () => void;
}

/** A sheet that picks a day. */
export const DateSheet = ({
  name,
  isOpen,
  links,
  onDismiss,
  onClear,
  onConfirm,
  ...picker
}: DateSheetProps) => (
  <SlideUpModal aria-label={name} visible={isOpen} onDismiss={onDismiss}>
    <View style={styles.sheet}>
      <View style={styles.links}>
        <TextLink text={links[0]} onPress={onClear ?? onDismiss} />
        <TextLink text={links[1]} onPress={onConfirm} />
      </View>
      <DatePicker {...picker} />
    </View>
  </SlideUpModal>
);

const styles = StyleSheet.create({
  sheet: { paddingHorizontal: 16, paddingBottom: 16 },
  links: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
});
