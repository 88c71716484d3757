import type { ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { CrossButton } from '@/components/buttons/CrossButton';
import { useKeyboardHeight } from '@/components/hooks/useKeyboardHeight';
import { SlideUpModal } from '@/components/overlays/SlideUpModal';
import { QavText } from '@/components/text/QavText';
import { SUB_TITLE } from '@/foundation/constants/componentTypes';
import { sheetCorners } from '@/styles/sheetCorners';

interface SheetProps {
  title: string;
  isOpen: boolean;
  onClose: () => void;
  /** When the cross does more than the other ways out. */
  onCross?: () => void;
  /** The sheet's height as a share of the window's. */
  share: number;
  /** Makes the sheet as high as its content, with `share` as the maximum or minimum. */
  fits?: 'atMost' | 'atLeast';
  children: ReactNode;
}

const limits = { atMost: 'maxHeight', atLeast: 'minHeight' } as const;

/** The height of the page that stays visible above the sheet. */
const ABOVE = 60;

/** A sheet with a cross, over the lower part of the page. Its content is unmounted when it closes. */
export function Sheet({ title, isOpen, onClose, onCross = onClose, share, fits, children }: SheetProps) {
  const { height } = useWindowDimensions();
  // Above the keyboard, the sheet's upper end must stay on the screen.
  const highest = Math.min(height * share, height - useKeyboardHeight() - ABOVE);
  const limit = fits ? limits[fits] : 'height';
  return (
    <SlideUpModal
      aria-label={title}
      visible={isOpen}
      onDismiss={onClose}
      panEnable={false}
      backgroundCSS={sheetCorners}
    >
      <View style={[styles.content, { [limit]: highest }]}>
        <View style={styles.head}>
          <QavText role="heading" type={SUB_TITLE} style={styles.title}>
            {title}
          </QavText>
          <CrossButton onPress={onCross} />
        </View>
        {children}
      </View>
    </SlideUpModal>
  );
}

const styles = StyleSheet.create({
  content: { gap: 16, paddingTop: 8, paddingBottom: 24, paddingHorizontal: 16 },
  head: { minHeight: 32, flexDirection: 'row', alignItems: 'center' },
  title: { flex: 1 },
});
