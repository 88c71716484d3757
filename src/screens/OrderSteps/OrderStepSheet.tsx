import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { CrossButton } from '@/components/buttons/CrossButton';
import { BlankComponent } from '@/components/display/BlankComponent';
import { RisingSheet } from '@/components/overlays/RisingSheet';
import { BOTTOM_SHEET } from '@/foundation/constants/stepKeys';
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
export const OrderStepSheet = ({ isOpen, step, onClose, onDone }: OrderStepSheetProps) => (
  <RisingSheet
    aria-label="Edit order"
    isOpen={isOpen}
    onClose={onClose}
    share={0.9}
    containerStyle={styles.sheet}
  >
    <View style={styles.head}>
      <CrossButton onPress={onClose} />
    </View>
    {step ? <Steps key={step} first={step} onDone={onDone} /> : <BlankComponent />}
  </RisingSheet>
);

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
  sheet: { paddingHorizontal: 0, overflow: 'hidden' },
  head: { alignItems: 'flex-end', paddingHorizontal: 16 },
});
