/** The lists of an order: fees, coupons, package, services, and the values of its controls. */
import { randomUUID } from 'node:crypto';
import type { Call, Company, Record_, Store, Value } from '../contract.ts';
import { Declined } from './endpoint.ts';
import { couponDiscount } from './totals.ts';
import { isRecord, listOf, named, num, text } from './values.ts';

/** Makes a list contain exactly these records. A record that is there already, compared by `keys`, keeps its id. */
function settle(
  { store, company }: { store: Store; company: Company },
  entity: string,
  orderId: Value,
  keys: string[],
  wanted: Record_[],
): void {
  // Holds the stored records that no wanted one has claimed yet. With services 1 and 2 stored and
  // 2 and 3 wanted, 2 is updated, 3 is inserted and 1 remains here to be removed.
  const left = store.list(entity, company, { orderId });
  for (const values of wanted) {
    const at = left.findIndex((record) => keys.every((key) => record[key] === values[key]));
    // Taking the match out lets a stored record serve one wanted record only. A repeated entry in
    // `wanted` would therefore be inserted a second time.
    const [known] = at < 0 ? [] : left.splice(at, 1);
    if (known) store.update(entity, company, String(known.id), values);
    else store.insert(entity, company, { orderId, ...values });
  }
  for (const { id = null } of left) store.remove(entity, company, { id });
}

export function setFees(call: Call, order: Record_, fees: Value): void {
  const { store, company } = call;
  const wanted = listOf(fees)
    .filter(isRecord)
    .flatMap((line) => {
      const name = text(line.name);
      // The fee is sought by `id`, then by `feeId`, and last by its exact name, so a line with an
      // empty id can still be matched.
      const fee =
        named(store, 'fee', company, line.id) ??
        named(store, 'fee', company, line.feeId) ??
        (name ? store.find('fee', company, { name }) : undefined);
      if (fee) return [{ feeId: fee.feeId ?? null, value: num(line.price) }];
      // An amount must not vanish silently, so an unknown fee with a price refuses the whole
      // request. A line without a price is just dropped.
      if (num(line.price)) throw new Declined(`There is no fee "${name}"`);
      return [];
    });
  settle(call, 'order-fee', order.orderId ?? null, ['feeId'], wanted);
}

/** A coupon reduces one fee of the order. Without that fee it is left out. */
export function setCoupons(call: Call, order: Record_, coupons: Value): void {
  // Reads the stored fees of the order, so `setFees` has to run first when a request changes both.
  // The discount is calculated from the fee's value at this moment and stored with the coupon.
  const { store, company } = call;
  const orderId = order.orderId ?? null;
  const wanted = listOf(coupons)
    .filter(isRecord)
    .flatMap(({ cid, cdfid }) => {
      const coupon = named(store, 'coupon', company, cid);
      if (!coupon) throw new Declined('This coupon does not exist');
      const feeId = named(store, 'fee', company, cdfid)?.feeId ?? null;
      const fee = store.find('order-fee', company, { orderId, feeId });
      return fee
        ? [{ couponId: coupon.intId ?? null, feeId, ...couponDiscount(coupon, Number(fee.value)) }]
        : [];
    });
  settle(call, 'order-coupon', orderId, ['couponId', 'feeId'], wanted);
}

/** Fees that left an order take their coupons with them. */
export function dropLooseCoupons({ store, company }: Call, { orderId = null }: Record_): void {
  // To be called after the fees are settled, as it compares with what is stored then.
  const fees = store.list('order-fee', company, { orderId }).map(({ feeId }) => feeId);
  for (const { id = null, feeId } of store.list('order-coupon', company, { orderId })) {
    if (!fees.includes(feeId)) store.remove('order-coupon', company, { id });
  }
}

export function setPackage(call: Call, { orderId = null }: Record_, wanted: Value | undefined): void {
  const { store, company, user, clock } = call;
  const chosen = named(store, 'package', company, wanted);
  // A package that is named but unknown is refused, while an empty or absent one removes the
  // package from the order.
  if (!chosen && text(wanted)) throw new Declined('This package does not exist');
  const packageId = chosen?.pid ?? null;
  const before = store.find('order-package', company, { orderId, packageId });
  const values = { id: randomUUID(), packageId, createdById: user.intId ?? null, createdDate: clock.now() };
  // A package that stays is passed on as it was stored, so its id, creator and creation date
  // survive. The fresh values serve a newly chosen package.
  settle(call, 'order-package', orderId, ['packageId'], chosen ? [before ?? values] : []);
}

export function setServices(call: Call, { orderId = null }: Record_, wanted: Value | undefined): void {
  // An absent list counts as an empty one and removes all services.
  const ids = listOf(wanted).map((id) => {
    const service = named(call.store, 'service', call.company, id);
    if (!service) throw new Declined('One of the services does not exist');
    return service.sid ?? null;
  });
  // A service named twice is stored once; `settle` would otherwise insert the repetition.
  const services = [...new Set(ids)].map((serviceId) => ({ serviceId }));
  settle(call, 'order-service', orderId, ['serviceId'], services);
}

/** Questions about the property and the field of the request that answers each. */
const controls: Record<string, string> = {
  Alarm: 'alarmCode',
  'Gate Code': 'gateCode',
  'Lockbox Code': 'lockboxCode',
  'Utilities On': 'utilitiesOn',
  'Client Attending': 'clientAttending',
  Occupied: 'occupied',
};

export function setControls({ store, company, body }: Call, { orderId = null }: Record_): void {
  for (const [control, field] of Object.entries(controls)) {
    // An absent field leaves the stored answer alone, unlike an empty one, which overwrites it.
    if (body[field] === undefined) continue;
    const value = text(body[field]);
    const known = store.find('control-value', company, { orderId, control });
    // An empty value is written over a known answer but does not create a new record.
    if (known) store.update('control-value', company, Number(known.id), { value });
    else if (value) store.insert('control-value', company, { orderId, control, value });
  }
}
