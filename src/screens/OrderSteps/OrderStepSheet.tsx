import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { CrossButton } from '@/components/buttons/CrossButton';
import { BlankComponent } from '@/components/display/BlankComponent';
import { RisingSheet } from '@/components/overlays/RisingSheet';
import { SpokenText } from '@/components/text/SpokenText';
import { ORDER_DETAILS_CARD_KEY } from '@/foundation/constants/componentTypes';
import { BOTTOM_SHEET } from '@/foundation/constants/stepKeys';
import { askToLeave } from '@/navigation/leaving/askToLeave';
import type { Outcome } from '@/orders/outcome';
import { isEditUnsaved } from '@/store/orders/drafts/saveOrderEdit';
import { useAppDispatch, useAppSelector } from '@/store/selectors';
import { useDenyFeeVisibility } from '@/store/session/useDenyFeeVisibility';
import { SheetInput } from '../shared/sheetInput';
import { stepStyles } from '../shared/stepStyles';
import { type OrderStepKey, stepAfterChange } from './orderSteps';
import { stepScreens } from './stepScreens';

interface OrderStepSheetProps {
  isOpen: boolean;
  /** Where the editing begins; nothing while the order is still being loaded. */
  step?: OrderStepKey;
  /** False keeps the sheet open on this step. */
  mayClose?: (step: OrderStepKey) => boolean;
  /** The owner saves the draft later: what the steps have written stays when the user closes the sheet. */
  keepsDraft?: boolean;
  /** Called when the user closes the sheet, and has agreed to lose what is not kept. The owner sets `isOpen` to false. */
  onClose: () => void;
  /**
   * The last step is finished: the order can be saved. The sheet stays until its owner closes it, and says why a save
   * has failed; what the office refuses can be changed from the first step on.
   */
  onDone: (() => Promise<Outcome>) | (() => void);
}

/** A sheet that edits one step of an order, then those that depend on it. */
export function OrderStepSheet({
  isOpen,
  step: first,
  mayClose,
  keepsDraft = false,
  onClose,
  onDone,
}: OrderStepSheetProps) {
  const dispatch = useAppDispatch();
  const [held] = useState(() => new Set<string>());
  const [later, setLater] = useState<OrderStepKey>();
  const [problem, setProblem] = useState('');
  const [wasOpen, setWasOpen] = useState(isOpen);
  if (isOpen !== wasOpen) {
    setWasOpen(isOpen);
    // not when it closes: the last step is still visible then
    if (isOpen) {
      setLater(undefined);
      setProblem('');
    }
  }
  const isEdit = useAppSelector((state) => state.editOrder.filledData.EDIT_SETTINGS?.isEdit === true);
  const hidesFees = useDenyFeeVisibility() === 1 && isEdit;

  const step = later ?? first;
  const Step = step && stepScreens[step];
  const close = async () => {
    if (step && mayClose && !mayClose(step)) return;
    const isLoss = held.size > 0 || (!keepsDraft && (await dispatch(isEditUnsaved()).catch(() => true)));
    if (isLoss) askToLeave('changes', onClose);
    else onClose();
  };
  const finish = async () => {
    const next = step && stepAfterChange(step, hidesFees);
    if (next) return setLater(next);
    setProblem('');
    const outcome = await onDone();
    if (!outcome || outcome.success) return;
    if (!outcome.unanswered) setLater(undefined);
    setProblem(outcome.message);
  };
  return (
    <RisingSheet
      aria-label="Edit order"
      isOpen={isOpen}
      onClose={() => void close()}
      share={0.9}
      containerStyle={styles.sheet}
    >
      <View style={styles.head}>
        <CrossButton onPress={() => void close()} />
      </View>
      {problem ? (
        <SpokenText type={ORDER_DETAILS_CARD_KEY} style={[stepStyles.error, styles.problem]}>
          {problem}
        </SpokenText>
      ) : null}
      {Step ? (
        <SheetInput value={held}>
          <Step key={step} calledFrom={BOTTOM_SHEET} callbackFunction={() => void finish()} />
        </SheetInput>
      ) : (
        <BlankComponent />
      )}
    </RisingSheet>
  );
}

const styles = StyleSheet.create({
  sheet: { paddingHorizontal: 0, overflow: 'hidden' },
  head: { alignItems: 'flex-end', paddingHorizontal: 16 },
  problem: { paddingHorizontal: 16 },
});
