import { useState } from 'react';
import { CALCULATED_FEE, DEFAULT_FEE, SERVICE_FEE, SUM_FEE } from '@/foundation/constants/appConstants';
import { withoutCommas } from '@/orders/documents/amounts';
import { toggleCoupon } from '@/orders/fees/feeList';
import {
  type Coupon,
  type FeeSummaryItem,
  type FollowedAmount,
  getSelectedPrice,
  roundToCents,
} from '@/orders/fees/priceHelpers';
import { notices } from '@/platform/notices';

export interface FeeEditorProps {
  fee: FeeSummaryItem;
  onSubmit: (price: number, coupons: Coupon[], takenFrom?: FollowedAmount) => void;
  onRemove: () => void;
  onCancel: () => void;
}

interface Offer {
  kind: string;
  label: string;
  amount: number | undefined;
  takenFrom?: FollowedAmount;
}

/** The amounts that the office suggests. A service amount takes the place of the sum and the calculated one. */
function suggestionsOf({ serviceAmount, sumAmount, calculatedAmount, defaultAmount }: FeeSummaryItem) {
  const hasNoService = serviceAmount === 0;
  const offers: Offer[] = [
    {
      kind: SUM_FEE,
      label: 'Sum amount',
      amount: hasNoService ? sumAmount : 0,
      takenFrom: 'sumAmount',
    },
    { kind: CALCULATED_FEE, label: 'Calculated amount', amount: hasNoService ? calculatedAmount : 0 },
    { kind: SERVICE_FEE, label: 'Service amount', amount: serviceAmount, takenFrom: 'serviceAmount' },
    { kind: DEFAULT_FEE, label: 'Default amount', amount: defaultAmount },
  ];
  return offers.flatMap(({ amount, ...rest }) => (amount ? [{ ...rest, amount }] : []));
}
export type Suggestion = ReturnType<typeof suggestionsOf>[number];

/** "10%" or "$12.5": the amount as the office has stored it. */
export const couponValueText = ({ amount, percentage }: Coupon, currencyLabel: string): string =>
  percentage ? `${amount || 0}%` : `${currencyLabel}${amount || 0}`;

/** A price, or the beginning of one. Its commas are read as `withoutCommas` tells. */
const PRICE = /^-?[\d,]*\.?\d*$/;
const numberOf = (text: string) => (text === '' ? Number.NaN : Number(withoutCommas(text)));
const isNumber = (text: string) => Number.isFinite(numberOf(text));
const withCents = (amount: number) => roundToCents(amount).toFixed(2);

/** The price and the coupons of one fee while they are edited. Only `confirm` and `remove` change the order. */
export function useFeeEditor({ fee, onSubmit, onRemove }: FeeEditorProps, textOfNoPrice = withCents(0)) {
  const [text, setText] = useState(getSelectedPrice(fee) ? withCents(getSelectedPrice(fee)) : textOfNoPrice);
  const [coupons, setCoupons] = useState(fee.coupons);
  const [takenFrom, setTakenFrom] = useState(fee.takenFrom);
  const [isChanged, setChanged] = useState(false);
  const canConfirm = isChanged && isNumber(text);

  return {
    isOnOrder: getSelectedPrice(fee) !== 0,
    text,
    coupons,
    suggestions: suggestionsOf(fee),
    canConfirm,
    type(typed: string) {
      if (!PRICE.test(typed)) return;
      setText(typed);
      setTakenFrom(undefined);
      setChanged(isNumber(typed));
    },
    // A text that is no number stays: as 0.00, the next coupon toggle would confirm it and wipe the price.
    endEditing() {
      if (isNumber(text)) setText(withCents(numberOf(text)));
      else if (text === '') setText(withCents(0));
    },
    apply(suggestion: Suggestion) {
      setText(withCents(suggestion.amount));
      setTakenFrom(suggestion.takenFrom);
      setChanged(true);
    },
    toggle(id: string) {
      setCoupons(toggleCoupon(coupons, id));
      setChanged(true);
    },
    confirm: () => onSubmit(numberOf(text), coupons, takenFrom),
    remove: () =>
      notices.alert(
        'Remove Fee?',
        'Are you sure you want to remove this fee from your order? Previous pricing and calculations will be lost.',
        [
          { text: 'Remove Fee', onPress: onRemove },
          { text: 'Cancel', style: 'destructive' },
        ],
      ),
  };
}
