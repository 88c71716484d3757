import { useEffect, useRef } from 'react';
import { useWindowDimensions } from 'react-native';
import { BottomSheetRBSheet, type SheetHandle } from '@/components/BottomSheetRBSheet';
import { sheetCorners } from '@/styles/sheetCorners';
import { CreateOptions } from './CreateOptions';

interface NewAppointmentSheetProps {
  isOpen: boolean;
  /** The user wants the sheet gone; its owner then clears `isOpen`. */
  onClose: () => void;
}

/** Asks what kind of appointment is to be created, and leads there. */
export function NewAppointmentSheet({ isOpen, onClose }: NewAppointmentSheetProps) {
  const { height } = useWindowDimensions();
  const sheet = useRef<SheetHandle>(null);
  useEffect(() => {
    if (isOpen) sheet.current?.open();
    else sheet.current?.close();
  }, [isOpen]);
  return (
    <BottomSheetRBSheet
      aria-label="New appointment"
      refRBSheet={sheet}
      height={height * 0.5}
      animationType="slide"
      openDuration={250}
      closeDuration={200}
      containerStyle={sheetCorners}
      // the back key closes the sheet by itself
      onDismiss={() => isOpen && onClose()}
    >
      <CreateOptions onCloseBs={onClose} />
    </BottomSheetRBSheet>
  );
}
