import { smartInsertOffice } from '@/database/tables/company/companyOfficeTable';
import {
  fetchCompanySettingsFromLocal,
  smartInsertCompanySettings,
} from '@/database/tables/company/companySettingsTable';
import {
  fetchOfficeSettingsFromLocal,
  smartInsertOfficeSetting,
} from '@/database/tables/company/officeSettingTable';
import { smartInsertUser } from '@/database/tables/userTable';
import { PAC_ENABLE_PAY_AT_CLOSE, PAC_SUBMISSION_FEE } from '@/foundation/constants/settingKeys';
import { setData } from '@/foundation/storage/keyValueStorage';
import { PAY_AT_CLOSE_FEE, PAY_AT_CLOSE_STATUS } from '@/foundation/storage/storageKeys';
import type { OfficeUser, Setting } from './records';
import { fetchCompanySettings, fetchUsers, getOfficeSettings } from './referenceRequests';

/** Online, fetches the settings and stores them in the database; offline, reads them from there. */
export async function loadCompanySettings(online: boolean): Promise<Setting[]> {
  if (!online) return fetchCompanySettingsFromLocal();
  const settings = await fetchCompanySettings();
  await smartInsertCompanySettings(settings);
  return settings;
}

export async function loadOfficeSettings(online: boolean): Promise<Setting[]> {
  const settings = online ? await getOfficeSettings() : await fetchOfficeSettingsFromLocal();
  if (online) await smartInsertOfficeSetting(settings);
  const findValue = (key: string) => settings.find((setting) => setting.key === key)?.value || undefined;
  setData(PAY_AT_CLOSE_STATUS, findValue(PAC_ENABLE_PAY_AT_CLOSE));
  setData(PAY_AT_CLOSE_FEE, findValue(PAC_SUBMISSION_FEE));
  return settings;
}

/** Fetches the company's users and stores them, with their offices, in the database. */
export async function loadUsers(): Promise<OfficeUser[]> {
  const users = await fetchUsers();
  await smartInsertUser(users);
  const offices = new Map(users.flatMap(({ office }) => (office ? [[office.id, office]] : [])));
  await smartInsertOffice([...offices.values()]);
  return users;
}
