import { integer, key, localId, text } from '@/database/columns';
import { emptyInStatements } from '@/database/missingValues';
import { officeTable, reader } from '@/database/officeTable';
import { TABLE_SERVICE } from '@/database/schema';

export const SERVICE_TABLE_STRUCTURE = [
  localId,
  integer('sid'),
  key(text('id')),
  text('name'),
  integer('sequence'),
];

export const getServices = reader(SERVICE_TABLE_STRUCTURE);
export type ServiceRow = ReturnType<typeof getServices>[number];

const services = officeTable({
  name: TABLE_SERVICE,
  columns: SERVICE_TABLE_STRUCTURE,
  logWord: 'service',
  toRecords: getServices,
  whenMissing: emptyInStatements,
});

export const insertServices = services.insert;
export const updateService = services.update;
export const smartInsertService = services.smartInsert;
export const getServiceUpdateQuery = services.updateStatement;
export const fetchServices = services.all('fetch service error ');
export const fetchServiceById = services.by<string>('id');
export const fetchServiceByServiceId = services.by<number>('sid');
