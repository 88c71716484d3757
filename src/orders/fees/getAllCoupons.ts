import { type CouponRow, getCoupons } from '@/database/tables/company/couponTable';
import { getCouponBaseUrl } from '@/foundation/office/apiClient';
import { officeGet, reject } from '@/foundation/office/officeRequest';

/** The company's coupons from the office; `fetchCoupons` gives those of the phone. */
export const getAllCoupons = (): Promise<CouponRow[]> =>
  officeGet('getAllCoupons', getCouponBaseUrl, { onFailure: reject, read: getCoupons });
