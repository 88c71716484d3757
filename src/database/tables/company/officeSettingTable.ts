import { flag, integer, key, localId, text } from '@/database/columns';
import { officeTable, reader } from '@/database/officeTable';
import { TABLE_OFFICE_SETTING } from '@/database/schema';

export const OFFICE_SETTING_TABLE_STRUCTURE = [
  localId,
  key(integer('id')),
  integer('officeId'),
  flag('boolean'),
  text('key'),
  text('value'),
];

const toOfficeSetting = reader(OFFICE_SETTING_TABLE_STRUCTURE);

const settings = officeTable({
  name: TABLE_OFFICE_SETTING,
  columns: OFFICE_SETTING_TABLE_STRUCTURE,
  logWord: 'officeSettingDB',
  toRecords: toOfficeSetting,
});

export const smartInsertOfficeSetting = settings.smartInsert;
export const fetchOfficeSettingsFromLocal = settings.all();
