import { integer, key, localId, text } from '@/database/columns';
import { officeTable, reader } from '@/database/officeTable';
import { TABLE_COMPANY_SETTINGS } from '@/database/schema';

export const COMPANY_SETTINGS_TABLE_STRUCTURE = [
  localId,
  key(integer('id')),
  text('boolean'),
  text('key'),
  text('value'),
];

const toCompanySettings = reader(COMPANY_SETTINGS_TABLE_STRUCTURE);

const settings = officeTable({
  name: TABLE_COMPANY_SETTINGS,
  columns: COMPANY_SETTINGS_TABLE_STRUCTURE,
  logWord: 'companySettings',
  toRecords: toCompanySettings,
});

export const smartInsertCompanySettings = settings.smartInsert;
export const fetchCompanySettingsFromLocal = settings.all('fetch local companySettings error');
