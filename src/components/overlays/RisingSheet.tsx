import { type ReactNode, useEffect, useRef } from 'react';
import { type StyleProp, useWindowDimensions, type ViewStyle } from 'react-native';
import { sheetCorners } from '@/styles/sheetCorners';
import { BottomSheetRBSheet, type SheetHandle } from './BottomSheetRBSheet';

interface RisingSheetProps {
  /** What screen readers call the sheet. */
  'aria-label': string;
  isOpen: boolean;
  /** Called when the user closes the sheet. It must clear `isOpen`. */
  onClose: () => void;
  /** The sheet's height as a share of the window's. */
  share: number;
  containerStyle?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** A sheet of a fixed height that rises while it is open. */
export function RisingSheet({ isOpen, onClose, share, containerStyle, ...rest }: RisingSheetProps) {
  const { height } = useWindowDimensions();
  const sheet = useRef<SheetHandle>(null);
  useEffect(() => {
    if (isOpen) sheet.current?.open();
    else sheet.current?.close();
  }, [isOpen]);
  return (
    <BottomSheetRBSheet
      {...rest}
      refRBSheet={sheet}
      height={height * share}
      animationType="slide"
      openDuration={250}
      closeDuration={200}
      containerStyle={[sheetCorners, containerStyle]}
      onBack={onClose}
    />
  );
}
