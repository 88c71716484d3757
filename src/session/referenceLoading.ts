import type { Tx } from '@/database/db';
import { duringSession } from '@/database/sessionWork';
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

/** Fetches a list and stores it in the database. */
const loadList = <Item extends object>(
  fetchList: () => Promise<Item[]>,
  store: (list: Item[], tx: Tx) => Promise<void>,
): Promise<Item[]> =>
  duringSession(async ({ write }) => {
    const list = await fetchList();
    await write((tx) => store(list, tx));
    return list;
  });

/** Online, fetches the settings and stores them in the database; offline, reads them from there. */
export const loadCompanySettings = (online: boolean): Promise<Setting[]> =>
  online ? loadList(fetchCompanySettings, smartInsertCompanySettings) : fetchCompanySettingsFromLocal();

export async function loadOfficeSettings(online: boolean): Promise<Setting[]> {
  const settings = await (online
    ? loadList(getOfficeSettings, smartInsertOfficeSetting)
    : fetchOfficeSettingsFromLocal());
  const findValue = (key: string) => settings.find((setting) => setting.key === key)?.value || undefined;
  setData(PAY_AT_CLOSE_STATUS, findValue(PAC_ENABLE_PAY_AT_CLOSE));
  setData(PAY_AT_CLOSE_FEE, findValue(PAC_SUBMISSION_FEE));
  return settings;
}

/** Fetches the company's users and stores them, with their offices, in the database. */
export const loadUsers = (): Promise<OfficeUser[]> =>
  loadList(fetchUsers, async (users, tx) => {
    await smartInsertUser(users, tx);
    const offices = new Map(users.flatMap(({ office }) => (office ? [[office.id, office]] : [])));
    await smartInsertOffice([...offices.values()], tx);
  });
