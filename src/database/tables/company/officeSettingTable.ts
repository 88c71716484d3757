import { flag, integer, key, localId, text } from '@/database/columns';
import { emptyInStatements } from '@/database/missingValues';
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

export const toOfficeSetting = reader(OFFICE_SETTING_TABLE_STRUCTURE);
export type OfficeSettingRow = ReturnType<typeof toOfficeSetting>[number];

const settings = officeTable({
  name: TABLE_OFFICE_SETTING,
  columns: OFFICE_SETTING_TABLE_STRUCTURE,
  logWord: 'officeSettingDB',
  toRecords: toOfficeSetting,
  whenMissing: emptyInStatements,
});

export const updateOfficeSetting = settings.update;
export const smartInsertOfficeSetting = settings.smartInsert;
export const getOfficeSettingUpdateQuery = settings.updateStatement;
export const fetchOfficeSettingsFromLocal = settings.all();
