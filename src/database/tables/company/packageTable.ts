import { integer, key, localId, text } from '@/database/columns';
import { emptyInStatements } from '@/database/missingValues';
import { officeTable, reader } from '@/database/officeTable';
import { TABLE_PACKAGE } from '@/database/schema';

export const PACKAGE_TABLE_STRUCTURE = [
  localId,
  integer('pid'),
  key(text('id')),
  text('name'),
  text('description'),
];

export const getPackages = reader(PACKAGE_TABLE_STRUCTURE);
export type PackageRow = ReturnType<typeof getPackages>[number];

const packages = officeTable({
  name: TABLE_PACKAGE,
  columns: PACKAGE_TABLE_STRUCTURE,
  logWord: 'package',
  toRecords: getPackages,
  whenMissing: emptyInStatements,
});

export const insertPackages = packages.insert;
export const updatePackage = packages.update;
export const smartInsertPackage = packages.smartInsert;
export const getPackageUpdateQuery = packages.updateStatement;
export const fetchPackageById = packages.by<string>('id');
