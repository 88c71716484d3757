import { render, screen } from '@testing-library/react';
import { expect, it } from 'vitest';
import type { CouponRecord } from '@/orders/fees/fees';
import { FeesPanel } from './FeesPanel';

const fee = (feeId: number, name: string, price: number) => ({ id: `fee-${feeId}`, feeId, name, price });
const coupon = (name: string, amount: string, percentage: boolean): CouponRecord => ({
  id: name,
  intId: 1,
  name,
  amount,
  percentage,
  applied: false,
});
const on = (feeId: number, ...coupons: CouponRecord[]) => ({
  ...{ intId: 1, id: '', orderId: 1, couponId: 1, valueNumber: '0', originalPercentage: '0' },
  feeId,
  coupon: coupons,
});

it('lists fees, then what coupons take off the right fee, taxes and the total', () => {
  const { container } = render(
    <FeesPanel
      inspectionDetail={{
        orderFees: [fee(1, 'Inspection', 250), fee(2, 'Goodwill', -25)],
        orderCoupons: [on(1, coupon('Spring', '10', true), coupon('Friend', '15', false))],
        grandTotal: 1234.5,
        hasTax: true,
        orderTaxesDetails:
          '({ id = 7; name = "State Tax"; rate = 6.25; amount = 12.5; applyToAllStates = 1; })',
      }}
    />,
  );
  expect(container.textContent).toBe(
    [
      'Fees',
      ...['Inspection', '$250.00', 'Goodwill', '-$25.00'],
      ...['Coupon  (Spring)', '-$25.00', 'Coupon  (Friend)', '-$15.00'],
      ...['State Tax (6.25%)', '$12.50', 'Total Fees', '$1234.50'],
    ].join(''),
  );
  expect(screen.queryByRole('button')).toBeNull();
});
