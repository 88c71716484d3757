import { OLD_PAC_SERVICE_NAME, PAC_SERVICE_NAME } from '@/foundation/constants/appConstants';
import {
  PAC_ENABLE_PAY_AT_CLOSE,
  PAC_INSPECTION_TYPES,
  PAC_SERVICES,
} from '@/foundation/constants/settingKeys';
import type { Setting } from '@/session/records';
import type { OrderFilledData } from './drafts';

export type ServiceChoice = OrderFilledData['PACKAGES_AND_SERVICES'];
export type PackageOption = NonNullable<ServiceChoice['selectedPackage']>;
export type ServiceOption = NonNullable<ServiceChoice['selectedServices']>[number] & { sequence?: number };

export const isPacService = ({ name }: ServiceOption): boolean => name === PAC_SERVICE_NAME;

export const servicesOfPackage = (chosen: ServiceChoice['selectedPackage']): ServiceOption[] =>
  chosen?.['package-services']?.map(({ service }) => service) ?? [];

/** The office's rules for paying at the closing. */
interface PacRules {
  isEnabled: boolean;
  /** Ids of inspection types and of services. An order is eligible when it has one of them. */
  types: unknown[];
  services: unknown[];
}

function listIn(text: string | null | undefined): unknown[] {
  try {
    const list = JSON.parse(text || '[]');
    return Array.isArray(list) ? list : [];
  } catch {
    return [];
  }
}

export function pacRulesOf(settings: readonly Setting[] = []): PacRules {
  const setting = (wanted: string) => settings.find(({ key }) => key === wanted)?.value;
  return {
    isEnabled: setting(PAC_ENABLE_PAY_AT_CLOSE) === 'yes',
    types: listIn(setting(PAC_INSPECTION_TYPES)),
    services: listIn(setting(PAC_SERVICES)),
  };
}

/** Services that are only part of the package don't make an order eligible. */
export const isEligibleForPac = (
  {
    TYPE_OF_INSPECTION,
    PACKAGES_AND_SERVICES,
  }: Pick<OrderFilledData, 'TYPE_OF_INSPECTION' | 'PACKAGES_AND_SERVICES'>,
  { types, services }: PacRules,
): boolean =>
  (Boolean(TYPE_OF_INSPECTION.id) && types.includes(TYPE_OF_INSPECTION.id)) ||
  (PACKAGES_AND_SERVICES.selectedServices ?? []).some(
    (service) => !isPacService(service) && services.includes(service.id),
  );

const withoutRepeats = <Option extends { id?: string }>(options: readonly Option[]) =>
  options.filter(({ id }, index) => options.findIndex((other) => other.id === id) === index);

/** Only the chosen package, or all when it is not among them. */
export function packagesShown(options: readonly PackageOption[], chosen: ServiceChoice['selectedPackage']) {
  const all = withoutRepeats(options);
  const found = chosen && all.find(({ id }) => id === chosen.id);
  return found ? [found] : all;
}

/**
 * Sorted by `sequence`. With `isEnabled`, pay at close comes first among the services with the same `sequence`. The old
 * pay at close can't be chosen: no screen would show that the order has it.
 */
export function servicesShown(options: readonly ServiceOption[], { isEnabled }: PacRules): ServiceOption[] {
  const rank = (service: ServiceOption) => (isEnabled && isPacService(service) ? 0 : 1);
  const offered = options.filter(({ name }) => name !== OLD_PAC_SERVICE_NAME);
  return withoutRepeats(offered).sort(
    (one, other) => (one.sequence ?? 0) - (other.sequence ?? 0) || rank(one) - rank(other),
  );
}

/** The names of the package's services, and of those chosen besides. */
export function serviceNames({ selectedPackage, selectedServices = [] }: ServiceChoice) {
  const included = servicesOfPackage(selectedPackage).map(({ name }) => name);
  return {
    included,
    extra: selectedServices.map(({ name }) => name).filter((name) => !included.includes(name)),
  };
}
