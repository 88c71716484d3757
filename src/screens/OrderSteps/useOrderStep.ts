import { type NavigationProp, type ParamListBase, useNavigation } from '@react-navigation/native';
import { BOTTOM_SHEET, EDIT_SETTINGS } from '@/foundation/constants/stepKeys';
import type { OrderFilledData } from '@/orders/drafts/drafts';
import { createOrder, editOrder } from '@/store/orders/draftSlices';
import { useAppDispatch, useCreateOrder, useEditOrder } from '@/store/selectors';

/** How a screen shows a step of an order. */
export interface OrderStepProps {
  /** `BOTTOM_SHEET` when a sheet holds the step. */
  calledFrom?: string;
  /** Tells the sheet's owner that the step is finished. */
  callbackFunction?: () => void;
}

type OrderStepName = Exclude<keyof OrderFilledData, typeof EDIT_SETTINGS>;

/** What every step of an order does alike, whether the order is new or being edited. */
export function useOrderStep<Step extends OrderStepName>(
  step: Step,
  { calledFrom, callbackFunction }: OrderStepProps,
) {
  const dispatch = useAppDispatch();
  const navigation = useNavigation<NavigationProp<ParamListBase>>();
  const created = useCreateOrder();
  const edited = useEditOrder();
  const isEdit = edited.EDIT_SETTINGS?.isEdit === true;
  const isInSheet = calledFrom === BOTTOM_SHEET;

  return {
    isEdit,
    isInSheet,
    /** The whole order as entered so far. */
    order: isEdit ? edited : created,
    /** Replaces the step's record. In an edit the order then counts as changed. */
    save(data: OrderFilledData[Step]) {
      const entry = { orderStep: step, data } as Parameters<typeof createOrder>[0];
      if (!isEdit) {
        dispatch(createOrder(entry));
        return;
      }
      dispatch(editOrder(entry));
      const settings = { ...edited.EDIT_SETTINGS, isCurrentScreenRecordUpdated: true };
      dispatch(editOrder({ orderStep: EDIT_SETTINGS, data: settings }));
    },
    /** Hands back to the sheet's owner, or moves on to the next route. */
    leave(route: string | undefined) {
      if (isInSheet) callbackFunction?.();
      else if (route) navigation.navigate(route);
    },
    goBack: navigation.goBack,
  };
}
