import { integer, key, localId, text } from '@/database/columns';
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

const packages = officeTable({
  name: TABLE_PACKAGE,
  columns: PACKAGE_TABLE_STRUCTURE,
  logWord: 'package',
  toRecords: getPackages,
});

export const fetchPackageById = packages.by<string>('id');
