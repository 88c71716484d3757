import { db, type Row } from '@/database/db';
import * as tables from '@/database/schema';
import { fetchFoundationTypes } from '@/database/tables/company/foundationTypeTable';
import { fetchOrderTypes } from '@/database/tables/company/orderTypeTable';
import { fetchServices } from '@/database/tables/company/serviceTable';
import { fetchStates } from '@/database/tables/company/stateTable';
import { fetchAllUsersOffline } from '@/database/tables/userTable';
import { getOfficeId } from '@/foundation/storage/sessionGetters';
import type { Option, OptionLists } from './records';
import * as requests from './referenceRequests';

/** A package with its services, as the office service sends it. */
interface PackageOption extends Option {
  'package-services': { id: unknown; service: Option }[];
}

const PACKAGES_WITH_SERVICES = `
  SELECT package.id, package.name, link.id AS linkId, service.id AS serviceId, service.name AS serviceName
  FROM ${tables.TABLE_PACKAGE} package
  JOIN ${tables.TABLE_PACKAGE_SERVICE} link ON link.package = package.id
  LEFT JOIN ${tables.TABLE_SERVICE} service ON service.id = link.service
  WHERE package.name <> ''
    AND EXISTS (SELECT 1 FROM ${tables.TABLE_OFFICE} WHERE id = ?)
    AND package.id IN (
      SELECT known.package FROM ${tables.TABLE_PACKAGE_SERVICE} known
      JOIN ${tables.TABLE_SERVICE} ON ${tables.TABLE_SERVICE}.id = known.service)
  ORDER BY package.localId, link.localId`;

function toPackages(rows: Row[]): PackageOption[] {
  const packages = new Map<unknown, PackageOption>();
  for (const { id, name, linkId, serviceId, serviceName } of rows) {
    const known = packages.get(id) ?? ({ id, name, 'package-services': [] } as unknown as PackageOption);
    known['package-services'].push({ id: linkId, service: { id: serviceId, name: serviceName } as Option });
    packages.set(id, known);
  }
  return [...packages.values()];
}

/** Packages with at least one service. Empty until the user's office is in the database. */
const fetchPackagesFromLocal = async (): Promise<PackageOption[]> =>
  toPackages((await db.run(PACKAGES_WITH_SERVICES, [await getOfficeId()])).rows);

/** Fetches the option lists of the order forms. Rejects when one of the requests does. */
export async function fetchOptionLists(): Promise<Required<OptionLists>> {
  const [types, packages, services, foundations, states, radonTypes, equipment] = await Promise.all([
    requests.getInspectionTypeList(),
    requests.getPackagesList(),
    requests.getServicesList(),
    requests.getFoundationTypeList(),
    requests.getStates(),
    requests.fetchRadonAppointmentTypes(),
    requests.getEquipmentList(),
  ]);
  return {
    INSPECTION_TYPE_LIST: types,
    OPTION_LIST_PACKAGES: packages,
    OPTION_LIST_SERVICES: services,
    FOUNDATION_LIST: foundations,
    STATE_LIST: states,
    RADON_APPOINTMENT_TYPE_LIST: radonTypes,
    EQUIPMENT_FOR_DROP: equipment,
  };
}

/** The option lists from the database, which has no radon appointment types or equipment. */
export const fetchOptionListsFromLocal = async (): Promise<Required<OptionLists>> => ({
  INSPECTION_TYPE_LIST: await fetchOrderTypes(),
  OPTION_LIST_PACKAGES: await fetchPackagesFromLocal(),
  OPTION_LIST_SERVICES: await fetchServices(),
  FOUNDATION_LIST: await fetchFoundationTypes(),
  STATE_LIST: await fetchStates(),
  RADON_APPOINTMENT_TYPE_LIST: [],
  EQUIPMENT_FOR_DROP: [],
});

// For the steps that choose from the phone's own lists.
export { fetchAllUsersOffline as fetchUsersFromLocal, fetchOrderTypes as fetchOrderTypesFromLocal };
