import { getApiBaseUrl, getWithMapBoxAccessToken } from '@/foundation/office/apiClient';
import { nothing, officeGet, queryOf } from '@/foundation/office/officeRequest';
import { getMapboxToken } from '@/foundation/office/remoteConfig';
import { settings } from '@/platform/settings';

/** An address that the geocoding service suggests. */
export interface FoundAddress {
  address: string;
  /** The city. */
  city: string;
  /** The state's name, and its code where the service knows one. */
  region: string;
  regionCode?: string;
  postcode: string;
  country: string;
  lat?: number;
  long?: number;
}

interface Feature {
  place_name?: string;
  center?: [long: number, lat: number];
  /** An `id` is the entry's kind, a dot and a number. */
  context?: { id?: string; text?: string; short_code?: string }[];
}

/** A feature without context names no city or state: it is of no use as an address. */
function toFoundAddress({ place_name = '', center, context }: Feature): FoundAddress[] {
  if (!context?.length) return [];
  const entry = (kind: string) => context.find(({ id }) => id?.split('.')[0] === kind);
  return [
    {
      address: place_name.split(',')[0] ?? '',
      city: entry('place')?.text ?? '',
      region: entry('region')?.text ?? '',
      regionCode: entry('region')?.short_code?.split('-')[1],
      postcode: entry('postcode')?.text ?? '',
      country: entry('country')?.text ?? '',
      long: center?.[0],
      lat: center?.[1],
    },
  ];
}

/** Suggestions for a typed text within the company's country; undefined when the request fails. */
export async function searchAddresses(
  text: string,
  country?: string | null,
): Promise<FoundAddress[] | undefined> {
  const query = `country=${country?.toUpperCase() || 'US,CA'}&limit=5&proximity=ip&types=place%2Cpostcode%2Caddress`;
  const answer = await getWithMapBoxAccessToken<{ features?: Feature[] }>(
    `${settings.geocoding}/geocoding/v5/mapbox.places/${encodeURIComponent(text)}.json?${query}&access_token=${getMapboxToken()}`,
  );
  return answer && (Array.isArray(answer.features) ? answer.features.flatMap(toFoundAddress) : []);
}

/** How the office would write an address; `state` is a name. */
export interface VerifiedAddress {
  address: string;
  city: string;
  state: string;
  zip: string;
  latitude?: number;
  longitude?: number;
}

type TypedAddress = Partial<Record<'address1' | 'address2' | 'city' | 'state' | 'zip', string>>;
const TYPED_FIELDS = ['address1', 'address2', 'city', 'state', 'zip'] as const;

/** Undefined when the office does not find the address or only a part of it, and when the request fails. */
export function verifyAddress(typed: TypedAddress): Promise<VerifiedAddress | undefined> {
  const query = queryOf(Object.fromEntries(TYPED_FIELDS.map((field) => [field, typed[field] ?? ''])));
  return officeGet('verifyAddress', (key) => `${getApiBaseUrl(key)}/verify-address?${query}`, {
    onFailure: nothing,
    read: ({ status, data }: { status?: string; data?: VerifiedAddress }) =>
      status !== 'error' && data?.address && data.city && data.state && data.zip ? data : undefined,
  });
}
