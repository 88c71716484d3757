import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { BackArrowButton } from '@/components/buttons/BackArrowButton';
import { CrossButton } from '@/components/buttons/CrossButton';
import { RisingSheet } from '@/components/overlays/RisingSheet';

interface FormSheetProps {
  /** For screen readers. */
  name: string;
  isOpen: boolean;
  onClose: () => void;
  /** A back arrow closes it, not a cross. */
  hasArrow?: boolean;
  /** Stands in the top row, opposite the arrow or the cross. */
  head?: ReactNode;
  children: ReactNode;
}

/** A sheet of the form. A second sheet over it must be rendered among its children, or iOS does not show it. */
export const FormSheet = ({ name, isOpen, onClose, hasArrow, head, children }: FormSheetProps) => (
  <RisingSheet aria-label={name} isOpen={isOpen} onClose={onClose} share={0.9} containerStyle={styles.sheet}>
    <View style={styles.head}>
      {hasArrow && <BackArrowButton onPress={onClose} />}
      <View>{head}</View>
      {!hasArrow && <CrossButton onPress={onClose} />}
    </View>
    {children}
  </RisingSheet>
);

const styles = StyleSheet.create({
  sheet: { paddingHorizontal: 0, overflow: 'hidden' },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 16,
  },
});
