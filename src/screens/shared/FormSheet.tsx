import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { BackArrowButton } from '@/components/buttons/BackArrowButton';
import { CrossButton } from '@/components/buttons/CrossButton';
import { RisingSheet } from '@/components/overlays/RisingSheet';
import { QavText } from '@/components/text/QavText';
import { SUB_TITLE } from '@/foundation/constants/componentTypes';
import { askToLeave } from '@/navigation/leaving/askToLeave';
import { SheetInput } from './sheetInput';

interface FormSheetProps {
  /** What screen readers call the sheet. Its heading, unless `head` is given. */
  name: string;
  isOpen: boolean;
  /** Called when the user closes the sheet, and has agreed to lose what it holds (`useSheetInput`). */
  onClose: () => void;
  /** A back arrow closes it, not a cross. */
  hasArrow?: boolean;
  /** Stands in the top row, opposite the arrow or the cross. Null when the content has a heading of its own. */
  head?: ReactNode;
  children: ReactNode;
}

/**
 * A sheet that holds a part of a form. Its content starts afresh at each opening. A second sheet over it must be
 * rendered among its children, or iOS does not show it.
 */
export function FormSheet({ name, isOpen, onClose, hasArrow, head, children }: FormSheetProps) {
  const [held] = useState(() => new Set<string>());
  const close = () => (held.size > 0 ? askToLeave('changes', onClose) : onClose());
  return (
    <RisingSheet aria-label={name} isOpen={isOpen} onClose={close} share={0.9} containerStyle={styles.sheet}>
      <View style={styles.head}>
        {hasArrow && <BackArrowButton onPress={close} />}
        <View style={styles.title}>
          {head === undefined ? (
            <QavText role="heading" type={SUB_TITLE}>
              {name}
            </QavText>
          ) : (
            head
          )}
        </View>
        {!hasArrow && <CrossButton onPress={close} />}
      </View>
      <SheetInput value={held}>{children}</SheetInput>
    </RisingSheet>
  );
}

const styles = StyleSheet.create({
  sheet: { paddingHorizontal: 0, overflow: 'hidden' },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 12,
    paddingHorizontal: 16,
  },
  title: { flexShrink: 1 },
});
