import { integer, key, localId, text } from '@/database/columns';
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

const services = officeTable({
  name: TABLE_SERVICE,
  columns: SERVICE_TABLE_STRUCTURE,
  logWord: 'service',
  toRecords: getServices,
});

export const fetchServices = services.all('fetch service error ');
export const fetchServiceById = services.by<string>('id');
