import type { ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { CrossButton } from '@/components/buttons/CrossButton';
import type { ButtonProps } from '@/components/buttons/FilledButton';
import { WideButton } from '@/components/buttons/WideButton';
import { useKeyboardHeight } from '@/components/hooks/useKeyboardHeight';
import { FormScroll } from '@/components/inputs/FormScroll';
import { SUB_TITLE_SEMI_BOLD } from '@/foundation/constants/componentTypes';
import { siteColors } from '@/styles/appColors';
import { FeeName } from './feeCards';

interface FeeSheetPageProps {
  title: string;
  onClose: () => void;
  children: ReactNode;
  /** The buttons, side by side. */
  footer: ReactNode;
}

/** What the sheets of the fee step hold: a cross, a body that scrolls, and buttons that stay in sight. */
export function FeeSheetPage({ title, onClose, children, footer }: FeeSheetPageProps) {
  const room = useWindowDimensions().height * 0.85 - useKeyboardHeight();
  return (
    <View style={{ maxHeight: room }}>
      <View style={styles.head}>
        <CrossButton onPress={onClose} />
      </View>
      <FormScroll contentContainerStyle={styles.body}>
        <View role="heading" style={styles.title}>
          <FeeName name={title} type={SUB_TITLE_SEMI_BOLD} />
        </View>
        {children}
      </FormScroll>
      <View style={styles.footer}>{footer}</View>
    </View>
  );
}

export const SheetButton = (props: ButtonProps & { text: string }) => (
  <View style={styles.page}>
    <WideButton {...props} />
  </View>
);

const styles = StyleSheet.create({
  head: { alignItems: 'flex-end', paddingHorizontal: 16 },
  body: { gap: 12, paddingHorizontal: 16, paddingBottom: 16 },
  page: { flex: 1 },
  title: { alignItems: 'center' },
  footer: {
    flexDirection: 'row',
    gap: 12,
    padding: 12,
    borderTopWidth: 1,
    borderTopColor: siteColors.lighterGrey,
  },
});
