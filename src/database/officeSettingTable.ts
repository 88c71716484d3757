import { flag, integer, key, localId, text } from './columns';
import { asNull } from './missingValues';
import { officeTable, reader } from './officeTable';
import { TABLE_OFFICE_SETTING } from './schema';

export const OFFICE_SETTING_TABLE_STRUCTURE = [
  localId,
  key(integer('id')),
  integer('officeId'),
  flag('boolean'),
  text('key'),
  text('value'),
];

export const toOfficeSetting = reader(OFFICE_SETTING_TABLE_STRUCTURE);

const settings = officeTable({
  name: TABLE_OFFICE_SETTING,
  columns: OFFICE_SETTING_TABLE_STRUCTURE,
  logWord: 'officeSettingDB',
  toRecords: toOfficeSetting,
  whenMissing: asNull,
});

export const smartInsertOfficeSetting = settings.smartInsert;
export const fetchOfficeSettingsFromLocal = settings.all();
