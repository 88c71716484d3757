import { afterAll, beforeAll, beforeEach, expect, it } from 'vitest';
import type { OrderFilledData } from '@/orders/drafts/drafts';
import type { PackageOption, ServiceOption } from '@/orders/drafts/serviceChoice';
import { applyPackagePricing, removeFee, setFee, toggleCoupon } from '@/orders/fees/feeList';
import { feesAfterChange } from '@/orders/fees/feesAfterChange';
import { fetchFeeList } from '@/orders/fees/getFeeSummaryV2';
import { type FeeSummaryItem, feeTotal } from '@/orders/fees/priceHelpers';
import { fetchOptionListValues } from '@/store/session/referenceData';
import { type OrderDesk, openOrderDesk } from '../../../../tests/support/orderDesk';
import { bookOrder } from './bookOrder';
import { createOrder } from './draftSlices';
import { fillDraft } from './fillDraft';

let desk: OrderDesk;
beforeAll(async () => {
  desk = await openOrderDesk();
});
afterAll(() => desk.close());

const draft = () => desk.store().getState().createOrder.filledData;
const enter = (steps: Partial<OrderFilledData>) => {
  desk.store().dispatch(fillDraft(createOrder, steps));
};
const setFees = (orderFees: FeeSummaryItem[]) => enter({ FEES: { orderFees } });
const fees = () => draft().FEES.orderFees ?? [];
const charged = () =>
  Object.fromEntries(fees().flatMap((fee) => (fee.selectedAmount ? [[fee.name, fee.selectedAmount]] : [])));
const feeNamed = (name: string) => fees().find((fee) => fee.name === name)!;

/** The step of the packages and services, as the screens write it. */
function choose(packageName: string | null, ...serviceNames: string[]) {
  const lists = desk.store().getState().listValues.listValues;
  const packages = lists.OPTION_LIST_PACKAGES as PackageOption[];
  const choice = {
    selectedPackage: packages.find(({ name }) => name === packageName) ?? null,
    selectedServices: (lists.OPTION_LIST_SERVICES as ServiceOption[]).filter(({ name }) =>
      serviceNames.includes(name ?? ''),
    ),
  };
  enter({ PACKAGES_AND_SERVICES: choice, ...feesAfterChange(draft(), choice) });
}
const load = async () => setFees(await fetchFeeList(draft()));

beforeEach(async () => {
  await desk.open((await desk.orders())[0].id);
  await desk.store().dispatch(fetchOptionListValues());
  choose('Complete Home', 'Mold');
  await load();
  setFees(applyPackagePricing(fees()));
});

it("another package's pricing takes the place of the first one's, and back again", async () => {
  expect(feeTotal(fees())).toBe(740);
  choose('Essential', 'Mold');
  // without a connection the order is booked like this
  expect(charged()).toEqual({});
  await load();
  expect(charged()).toEqual({ 'Inspection Fee': 390, 'Termite Fee': 60, 'Radon Fee': 125 });
  choose('Complete Home', 'Mold');
  await load();
  expect(feeTotal(fees())).toBe(740);

  enter({ PROPERTY_ADDRESS: { address1: '5 Elm' }, CUSTOMER_INFO: { first: 'Nell', last: 'Packages' } });
  choose(null);
  choose('Essential');
  await load();
  const { order } = await desk.store().dispatch(bookOrder());
  expect(await desk.office('order', `id=${order?.id}`)).toMatchObject([{ feeTotal: 575 }]);
});

it('amounts that the user has typed or removed stay, with their coupons; a service takes its amount along', async () => {
  const { id, coupons } = feeNamed('Inspection Fee');
  const welcome = coupons.find(({ name }) => name === 'Welcome')!;
  let changed = setFee(fees(), id, 380, toggleCoupon(coupons, welcome.id));
  changed = removeFee(changed, feeNamed('Radon Fee').id);
  const further = feeNamed('Additional Services Fee');
  setFees(setFee(changed, further.id, further.serviceAmount ?? 0, further.coupons, 'serviceAmount'));
  expect(charged()).toMatchObject({ 'Additional Services Fee': 200 });

  choose('Essential', 'Mold');
  expect(charged()).toEqual({ 'Inspection Fee': 380 });
  await load();
  expect(charged()).toEqual({ 'Inspection Fee': 380, 'Termite Fee': 60, 'Additional Services Fee': 120 });
  expect(feeTotal(fees())).toBe(535);

  choose('Essential', 'Mold', 'Pool', 'Pay at Close');
  expect(feeTotal(fees())).toBe(535);
  await load();
  expect(charged()).toMatchObject({ 'Additional Services Fee': 210, 'Pay At Close Fee': 50 });
  choose('Essential');
  await load();
  expect(charged()).toEqual({ 'Inspection Fee': 380, 'Termite Fee': 60 });
});
