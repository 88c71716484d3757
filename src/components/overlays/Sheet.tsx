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
  /** Of the screen's height. */
  share: number;
  /** It is as high as its content, at most or at least that share; without it just that share. */
  fits?: 'atMost' | 'atLeast';
  children: ReactNode;
}

const limits = { atMost: 'maxHeight', atLeast: 'minHeight' } as const;

/** Of the page that stays in view. */
const ABOVE = 60;

/** A sheet with a cross over the lower part of the page. What it holds ends when it closes. */
export function Sheet({ title, isOpen, onClose, onCross = onClose, share, fits, children }: SheetProps) {
  const { height } = useWindowDimensions();
  // over the keyboard its upper end must not leave the screen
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
