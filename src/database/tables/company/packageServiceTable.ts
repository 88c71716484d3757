import { integer, key, localId, reference } from '@/database/columns';
import { reader } from '@/database/officeTable';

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
