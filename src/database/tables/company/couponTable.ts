import { date, flag, integer, key, localId, text } from '@/database/columns';
import { officeTable, reader } from '@/database/officeTable';
import { TABLE_COUPON } from '@/database/schema';
import { dayjs, type Moment, type MomentInput } from '@/foundation/format/dates';

export const COUPON_TABLE_STRUCTURE = [
  localId,
  key(integer('intId')),
  key(text('id')),
  integer('officeId'),
  text('name'),
  text('promoCodeName'),
  text('servicesName'),
  text('amount'),
  flag('percentage'),
  date('createdAt'),
  date('expiresOn'),
  date('lastModifiedUTC'),
  flag('applied'),
];

const asStored = reader(COUPON_TABLE_STRUCTURE);

const toMoment = (value: MomentInput): Moment | undefined => (value ? dayjs(value) : undefined);

export const getCoupons = (records: readonly object[]) =>
  asStored(records).map((coupon) => ({
    ...coupon,
    createdAt: toMoment(coupon.createdAt),
    expiresOn: toMoment(coupon.expiresOn),
    lastModifiedUTC: toMoment(coupon.lastModifiedUTC),
  }));
export type CouponRow = ReturnType<typeof getCoupons>[number];

const coupons = officeTable({
  name: TABLE_COUPON,
  columns: COUPON_TABLE_STRUCTURE,
  logWord: 'coupon',
  toRecords: getCoupons,
});

export const fetchCoupons = coupons.all();
export const fetchCouponById = coupons.by<string>('id');
