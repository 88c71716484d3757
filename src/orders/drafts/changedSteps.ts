import { getSelectedPrice } from '@/orders/fees/priceHelpers';
import type { OrderFilledData } from './drafts';

/** The fees and coupons that a request would send. The fee step also adds fees of 0, which are not sent. */
const chargesOf = ({ orderFees = [] }: OrderFilledData['FEES']) =>
  orderFees
    .filter((fee) => getSelectedPrice(fee) !== 0)
    .flatMap((fee) => [
      `${fee.id} ${getSelectedPrice(fee)}`,
      ...fee.coupons.flatMap(({ id, applied }) => (applied ? `${fee.id} ${id}` : [])),
    ])
    .sort()
    .join();

/** The steps of a draft that were written since it was loaded. */
export function changedSteps(loaded: OrderFilledData, draft: OrderFilledData): Partial<OrderFilledData> {
  const isChanged = (step: keyof OrderFilledData) =>
    step === 'FEES'
      ? chargesOf(loaded.FEES) !== chargesOf(draft.FEES)
      : step !== 'EDIT_SETTINGS' && draft[step] !== loaded[step];
  return Object.fromEntries(
    Object.entries(draft).filter(([step]) => isChanged(step as keyof OrderFilledData)),
  );
}
