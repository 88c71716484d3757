import { type CouponRow, getCoupons } from '@/database/couponTable';
import { getCouponBaseUrl } from '@/foundation/apiClient';
import { officeGet, reject } from '@/foundation/officeRequest';

/** The company's coupons from the office; `fetchCoupons` gives those of the phone. */
export const getAllCoupons = (): Promise<CouponRow[]> =>
  officeGet('getAllCoupons', getCouponBaseUrl, { onFailure: reject, read: getCoupons });
