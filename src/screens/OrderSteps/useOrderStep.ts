import { useNavigation } from '@react-navigation/native';
import { BOTTOM_SHEET, EDIT_SETTINGS } from '@/foundation/constants/stepKeys';
import { moveTo, type Navigation } from '@/navigation/moves';
import type { OrderFilledData } from '@/orders/drafts/drafts';
import { createOrder, editOrder } from '@/store/orders/drafts/draftSlices';
import { fillDraft } from '@/store/orders/drafts/fillDraft';
import { useAppDispatch, useCreateOrder, useEditOrder } from '@/store/selectors';
import { type OrderStepKey, routeAfter } from './orderSteps';

/** The properties that every step takes. */
export interface OrderStepProps {
  /** `BOTTOM_SHEET` when a sheet holds the step. */
  calledFrom?: string;
  /** Tells the sheet's owner that the step is finished. */
  callbackFunction?: () => void;
}

/** The record of the draft that a step fills, if it has another name than the step. */
const RECORDS = {
  PROPERTY_FIGURES: 'PROPERTY_INFO',
  INSPECTION_TYPE: 'TYPE_OF_INSPECTION',
  APPOINTMENT_DATE_TIME: 'BOOK_INSPECTION_DURATION',
  CLIENT_FORM: 'CUSTOMER_INFO',
} as const;
type RecordOf<Step> = keyof OrderFilledData &
  (Step extends keyof typeof RECORDS ? (typeof RECORDS)[Step] : Step);

/** What all steps of an order have in common, in a new order and in an edit. */
export function useOrderStep<Step extends OrderStepKey>(
  step: Step,
  { calledFrom, callbackFunction }: OrderStepProps,
) {
  const dispatch = useAppDispatch();
  const navigation = useNavigation<Navigation>();
  const created = useCreateOrder();
  const edited = useEditOrder();
  const isEdit = edited.EDIT_SETTINGS?.isEdit === true;
  const isInSheet = calledFrom === BOTTOM_SHEET;

  /** Replaces the records of these steps. In an edit the order then counts as changed. */
  const saveSteps = (steps: Partial<OrderFilledData>) => {
    dispatch(fillDraft(isEdit ? editOrder : createOrder, steps));
    if (!isEdit) return;
    const settings = { ...edited.EDIT_SETTINGS, isCurrentScreenRecordUpdated: true };
    dispatch(editOrder({ orderStep: EDIT_SETTINGS, data: settings }));
  };
  const order = isEdit ? edited : created;
  const record = step in RECORDS ? RECORDS[step as keyof typeof RECORDS] : step;
  const nextRoute = routeAfter(step, order, { isEdit });
  const leave = (route: string | undefined) => {
    if (isInSheet) callbackFunction?.();
    else if (route) moveTo(navigation, route);
  };

  return {
    isEdit,
    isInSheet,
    /** The whole order as entered so far. */
    order,
    /** Replaces the step's record. */
    save: (data: OrderFilledData[RecordOf<Step>]) => saveSteps({ [record]: data }),
    saveSteps,
    /** Hands back to the sheet's owner, or moves on to the next step. */
    goOn: () => leave(nextRoute),
    nextRoute,
    /** As `goOn`, but to this route. */
    leave,
    goBack: navigation.goBack,
  };
}
