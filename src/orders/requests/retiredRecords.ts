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

const idsIn = (list: string, condition: string): Promise<(string | undefined)[]> =>
  officeGet('retiredIn', (key) => `${getApiBaseUrl(key)}/${list}?$select=id,name&${condition}`, {
    onFailure: reject,
    read: (answer) => asList<{ id?: string } | undefined>(answer).map((record) => record?.id),
  });

async function retiredIn(list: string, uuids: readonly string[]): Promise<string[]> {
  const asked = uuids.filter(Boolean);
  if (asked.length === 0) return [...uuids];
  const known = await idsIn(list, `$top=500&$filter=id in {${asked}}`);
  // Another's answer must not make the records look retired: one with other records, or always an empty list.
  if (known.some((id) => !id || !asked.includes(id))) throw new Error('The answer holds other records');
  if (known.length === 0 && (await idsIn('service', '$top=1')).length === 0)
    throw new Error('The office lists no services at all');
  return uuids.filter((uuid) => !known.includes(uuid));
}

const recordsIn = ({ packageId, servicesId = [], fees = [], coupons = [] }: CreateOrderRequestType) => ({
  service: servicesId,
  package: packageId ? [packageId] : [],
  fee: fees.flatMap(({ id, price }) => (price ? id : [])),
  coupon: coupons.map(({ cid }) => cid),
});

/**
 * To be asked when the office has refused the request: its answer does not say why. What the office has just named in
 * its own version of the order is not retired. Rejects on a failure.
 */
export async function retiredRecords(
  request: CreateOrderRequestType,
  office?: CreateOrderRequestType,
): Promise<RetiredRecords> {
  const [named, known] = [recordsIn(request), office && recordsIn(office)];
  const retired = (list: keyof typeof named) =>
    retiredIn(
      list,
      named[list].filter((uuid) => !known?.[list].includes(uuid)),
    );
  return {
    services: [...(await retired('service')), ...(await retired('package'))],
    fees: [...(await retired('fee')), ...(await retired('coupon'))],
  };
}
