import { useEffect, useRef, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { BlankComponent } from '@/components/BlankComponent';
import { BottomSheetRBSheet, type SheetHandle } from '@/components/BottomSheetRBSheet';
import { CrossButton } from '@/components/CrossButton';
import { BOTTOM_SHEET } from '@/foundation/stepKeys';
import { sheetCorners } from '@/styles/sheetCorners';
import { componentOf, type OrderStepKey, stepAfter } from './orderSteps';

interface OrderStepSheetProps {
  isOpen: boolean;
  /** Where the editing begins; nothing while the order is still being loaded. */
  step?: OrderStepKey;
  /** The user wants the sheet gone; its owner then clears `isOpen`. What the steps have written stays. */
  onClose: () => void;
  /** The last step is finished: the order can be saved. The sheet stays until its owner closes it. */
  onDone: () => void;
}

/** A sheet that edits one step of an order, then those that depend on it. */
export function OrderStepSheet({ isOpen, step, onClose, onDone }: OrderStepSheetProps) {
  const { height } = useWindowDimensions();
  const sheet = useRef<SheetHandle>(null);
  useEffect(() => {
    if (isOpen) sheet.current?.open();
    else sheet.current?.close();
  }, [isOpen]);
  return (
    <BottomSheetRBSheet
      aria-label="Edit order"
      refRBSheet={sheet}
      height={height * 0.9}
      animationType="slide"
      openDuration={250}
      closeDuration={200}
      containerStyle={styles.sheet}
      // the back key closes the sheet by itself
      onDismiss={() => isOpen && onClose()}
    >
      <View style={styles.head}>
        <CrossButton onPress={onClose} />
      </View>
      {step ? <Steps key={step} first={step} onDone={onDone} /> : <BlankComponent />}
    </BottomSheetRBSheet>
  );
}

function Steps({ first, onDone }: { first: OrderStepKey; onDone: () => void }) {
  const [step, setStep] = useState(first);
  const Step = componentOf(step);
  const finish = () => {
    const next = stepAfter(step);
    if (next) setStep(next);
    else onDone();
  };
  return Step ? <Step key={step} calledFrom={BOTTOM_SHEET} callbackFunction={finish} /> : <BlankComponent />;
}

const styles = StyleSheet.create({
  sheet: { ...sheetCorners, paddingHorizontal: 0, overflow: 'hidden' },
  head: { alignItems: 'flex-end', paddingHorizontal: 16 },
});
