import { type NavigationProp, type ParamListBase, useNavigation } from '@react-navigation/native';
import { EDIT_FEE } from '@/foundation/constants/routeNames';
import { BOTTOM_SHEET, EDIT_SETTINGS } from '@/foundation/constants/stepKeys';
import type { OrderFilledData } from '@/orders/drafts/drafts';
import { createOrder, editOrder } from '@/store/orders/drafts/draftSlices';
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

  /** Replaces the records of these steps. In an edit the order then counts as changed. */
  const saveSteps = (steps: Partial<OrderFilledData>) => {
    const write = isEdit ? editOrder : createOrder;
    for (const [orderStep, data] of Object.entries(steps))
      dispatch(write({ orderStep, data } as Parameters<typeof write>[0]));
    if (!isEdit) return;
    const settings = { ...edited.EDIT_SETTINGS, isCurrentScreenRecordUpdated: true };
    dispatch(editOrder({ orderStep: EDIT_SETTINGS, data: settings }));
  };
  /** Hands back to the sheet's owner, or moves on to the next route. */
  const leave = (route: string | undefined) => {
    if (isInSheet) callbackFunction?.();
    else if (route) navigation.navigate(route);
  };

  return {
    isEdit,
    isInSheet,
    /** The whole order as entered so far. */
    order: isEdit ? edited : created,
    /** Replaces the step's record. */
    save: (data: OrderFilledData[Step]) => saveSteps({ [step]: data }),
    saveSteps,
    leave,
    /** As `leave`; every edit goes on to its fees. */
    goOn: (routeOfNewOrder: string) => leave(isEdit ? EDIT_FEE : routeOfNewOrder),
    goBack: navigation.goBack,
  };
}
