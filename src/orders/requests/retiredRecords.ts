import { asList } from '@/foundation/lists';
import { getApiBaseUrl } from '@/foundation/office/apiClient';
import { officeGet, reject } from '@/foundation/office/officeRequest';
import type { CreateOrderRequestType } from './orderBody';

/** UUIDs of records that a request names although the office has retired them. */
interface RetiredRecords {
  /** Services and packages. */
  services: string[];
  /** Fees and coupons. A fee of which the phone has no record has an empty UUID. */
  fees: string[];
}

async function retiredIn(list: string, uuids: readonly string[]): Promise<string[]> {
  const asked = uuids.filter(Boolean);
  if (asked.length === 0) return [...uuids];
  const known = await officeGet(
    'retiredIn',
    (key) => `${getApiBaseUrl(key)}/${list}?$select=id,name&$top=500&$filter=id in {${asked}}`,
    {
      onFailure: reject,
      read: (answer) => {
        const found = asList<{ id?: string } | undefined>(answer).map((record) => record?.id);
        // anything else than the records asked for must not make the others look retired
        if (found.some((id) => !id || !asked.includes(id))) throw new Error('The answer holds other records');
        return found;
      },
    },
  );
  return uuids.filter((uuid) => !known.includes(uuid));
}

/** To be asked when the office has refused the request: its answer does not say why. Rejects on a failure. */
export async function retiredRecords({
  packageId,
  servicesId = [],
  fees = [],
  coupons = [],
}: CreateOrderRequestType): Promise<RetiredRecords> {
  return {
    services: [
      ...(await retiredIn('service', servicesId)),
      ...(await retiredIn('package', packageId ? [packageId] : [])),
    ],
    fees: [
      ...(await retiredIn(
        'fee',
        fees.flatMap(({ id, price }) => (price ? id : [])),
      )),
      ...(await retiredIn(
        'coupon',
        coupons.map(({ cid }) => cid),
      )),
    ],
  };
}
