import type { ReactNode, RefObject } from 'react';
import { StyleSheet, View } from 'react-native';
import { CrossButton } from '@/components/buttons/CrossButton';
import { FormScroll } from '@/components/inputs/FormScroll';
import { BottomSheetRBSheet, type SheetHandle } from '@/components/overlays/BottomSheetRBSheet';

export interface AppFeedbackProps {
  /** The host opens and closes the first sheet with it. */
  refRBBottomSheetAppFeedback: RefObject<SheetHandle | null>;
  /** Called whenever that sheet closes. */
  onClickCloseButton?: () => void;
}

interface FeedbackSheetProps {
  name: string;
  sheet: RefObject<SheetHandle | null>;
  height: number;
  onDismiss?: () => void;
  children: ReactNode;
}

/** A sheet with a cross and its content in the middle. */
export const FeedbackSheet = ({ name, sheet, height, onDismiss, children }: FeedbackSheetProps) => (
  <BottomSheetRBSheet aria-label={name} refRBSheet={sheet} height={height} onDismiss={onDismiss}>
    <View style={styles.head}>
      <CrossButton onPress={() => sheet.current?.close()} />
    </View>
    <FormScroll contentContainerStyle={styles.content}>{children}</FormScroll>
  </BottomSheetRBSheet>
);

const styles = StyleSheet.create({
  head: { alignItems: 'flex-end', paddingHorizontal: 8 },
  content: { alignItems: 'center', gap: 16, paddingHorizontal: 8 },
});
