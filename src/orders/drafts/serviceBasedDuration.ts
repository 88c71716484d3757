import { removeSpecialCharacterAndGetNumber } from '@/foundation/format/numbers';
import { getApiBaseUrl, type RequestOptions } from '@/foundation/office/apiClient';
import { officeGet, queryOf, reject } from '@/foundation/office/officeRequest';
import type { OrderFilledData } from './drafts';

/** What decides how long an inspection takes. */
interface DurationFactors {
  yearBuilt?: string;
  zipcode?: string;
  serviceIds: string[];
  squareFeet?: string;
  orderTypeId?: string;
  inspector1Id?: string;
  foundationTypeId?: string;
}

/** In minutes; 0 or missing where the office has none. */
interface DurationOptions {
  /** From the services and the property. */
  calculated?: number;
  orderSetting?: number;
  default?: number;
}

export function durationFactorsOf(order: OrderFilledData, inspector1Id: string | undefined): DurationFactors {
  const { selectedPackage, selectedServices = [] } = order.PACKAGES_AND_SERVICES;
  const inPackage = selectedPackage?.['package-services']?.map(({ service }) => service) ?? [];
  return {
    yearBuilt: order.PROPERTY_INFO.yearBuilt,
    zipcode: order.PROPERTY_ADDRESS.zipcode,
    serviceIds: [...inPackage, ...selectedServices].flatMap(({ id }) => id ?? []),
    squareFeet: String(removeSpecialCharacterAndGetNumber(order.PROPERTY_INFO.sqft) || ''),
    orderTypeId: order.TYPE_OF_INSPECTION.id,
    inspector1Id,
    foundationTypeId: order.FOUNDATION_TYPE.id,
  };
}

export const getServiceBasedDuration = (
  { serviceIds, ...factors }: DurationFactors,
  options?: RequestOptions,
): Promise<DurationOptions> => {
  const query = queryOf({
    yearBuilt: factors.yearBuilt || undefined,
    zipcode: factors.zipcode || undefined,
    'serviceIds[]': serviceIds.filter(Boolean),
    squareFeet: factors.squareFeet || undefined,
    orderTypeId: factors.orderTypeId || undefined,
    inspector1Id: factors.inspector1Id || undefined,
    foundationTypeId: factors.foundationTypeId || undefined,
  });
  return officeGet(
    'getServiceBasedDuration',
    (key) => `${getApiBaseUrl(key)}/inspection-duration-options?${query}`,
    {
      ...options,
      onFailure: reject,
      logText: 'getServicebasedDuration api call error => ',
      read: ({ data }: { data?: DurationOptions }) => data ?? {},
    },
  );
};

export interface ProposedDuration {
  /** 0 when there is no proposal. */
  minutes: number;
  /** The source of the proposal, shown beside it in the list. */
  label: string;
}

/** The duration that the office proposes; else the one known so far. */
export function proposeDuration(options: DurationOptions, known: number): ProposedDuration {
  const based = [options.calculated, options.orderSetting].find((minutes) => Number(minutes) > 0);
  if (based) return { minutes: based, label: '(Service based duration)' };
  if (Number(options.default) > 0)
    return { minutes: Number(options.default), label: '(System default duration)' };
  return { minutes: known, label: '(Default duration)' };
}
