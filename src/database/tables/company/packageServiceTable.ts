import { integer, key, localId, reference } from '@/database/columns';
import { emptyInStatements } from '@/database/missingValues';
import { officeTable, reader } from '@/database/officeTable';
import { TABLE_PACKAGE_SERVICE } from '@/database/schema';

/** The offline list of packages joins packages and services through the UUIDs of the last two columns. */
export const PACKAGE_SERVICE_TABLE_STRUCTURE = [
  localId,
  key(integer('id')),
  integer('packageId'),
  integer('serviceId'),
  reference('package'),
  reference('service'),
];

export const getPackageServices = reader(PACKAGE_SERVICE_TABLE_STRUCTURE);
export type PackageServiceRow = ReturnType<typeof getPackageServices>[number];

const packageServices = officeTable({
  name: TABLE_PACKAGE_SERVICE,
  columns: PACKAGE_SERVICE_TABLE_STRUCTURE,
  logWord: 'packageService',
  toRecords: getPackageServices,
  whenMissing: emptyInStatements,
});

export const insertPackageServices = packageServices.insert;
export const updatePackageService = packageServices.update;
export const smartInsertPackageService = packageServices.smartInsert;
export const getPackageServicesUpdateQuery = packageServices.updateStatement;
export const fetchPackageServicesByPackageId = packageServices.by<number>('packageId');
