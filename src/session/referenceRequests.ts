import { fetchUserById, type Privileges } from '@/database/tables/userTable';
import { COMPANY_SETTING_KEYS, OFFICE_SETTING_KEYS } from '@/foundation/constants/settingKeys';
import { logError } from '@/foundation/logger';
import { getApiBaseUrl } from '@/foundation/office/apiClient';
import { emptyList, officeGet, reject, unchecked } from '@/foundation/office/officeRequest';
import { getOfficeId } from '@/foundation/storage/sessionGetters';
import type { OfficeUser, Option, Setting } from './records';

/** Builds the request for a company-wide list. */
const companyList =
  <Item>(name: string, address: string, onFailure: (error: unknown) => Item[] = reject) =>
  (): Promise<Item[]> =>
    officeGet(name, (key) => getApiBaseUrl(key) + address, { read: unchecked, onFailure });

/** Builds the request for a list that is filtered by the user's office. */
const officeList =
  <Item>(name: string, address: (ofOffice: string) => string) =>
  async (): Promise<Item[]> =>
    companyList<Item>(name, address(`office/any{id eq {${await getOfficeId()}}}`))();

export const fetchCompanySettings = companyList<Setting>(
  'fetchCompanySettings',
  `/setting?$filter=key in {${COMPANY_SETTING_KEYS.join(', ')} }`,
);
export const getOfficeSettings = officeList<Setting>(
  'fetchOfficeSettings',
  (ofOffice) => `/officeSetting?$filter=key in {${OFFICE_SETTING_KEYS.join(', ')}} and ${ofOffice}`,
);
export const getTitleCompany = companyList<Option>('getTitleCompany', '/title-company?$top=500');
export const fetchUsers = companyList<OfficeUser>(
  'fetchUsers',
  '/user?$expand=office($select=*;$expand=state)',
);
export const fetchRadonUsers = companyList<OfficeUser>('fetchRadonUsers', '/user?$filter=radon eq {true}');

// Option lists of the order forms
export const getInspectionTypeList = officeList<Option>(
  'getInspectionTypeList',
  (ofOffice) => `/order-type?$select=id,name&$top=500&$filter=name ne {} and ${ofOffice}`,
);
export const getPackagesList = officeList<Option>(
  'getPackagesList',
  (ofOffice) =>
    `/packages?$expand=PackageService($expand=Service($select=id,name;))&$select=id,name&$top=500&$filter=name ne {} and ${ofOffice}`,
);
export const getServicesList = officeList<Option>(
  'getServicesList',
  (ofOffice) =>
    `/services?$select=id,name,sequence&$top=500&$filter=name ne {} and ${ofOffice} and isLabel eq {false}`,
);
export const getFoundationTypeList = officeList<Option>(
  'getFoundationTypeList',
  (ofOffice) => `/foundation-type?$select=id,name&$top=500&$filter=name ne {} and ${ofOffice}`,
);
export const getStates = companyList<Option>('getStates', '/states?$top=500', emptyList);
export const fetchRadonAppointmentTypes = companyList<{ typeId: number; name: string }>(
  'fetchRadonAppointmentTypes',
  '/RadonAppointmentType?$top=500',
);
export const getEquipmentList = companyList<Option>('getEquipmentList', '/radon-equipment', emptyList);

/** A user's privileges from the database; undefined for an unknown user. */
export async function fetchUserPrivileges(userId: string): Promise<Privileges | null | undefined> {
  try {
    return (await fetchUserById(userId))[0]?.privileges;
  } catch (error) {
    logError(`fetchUserPrivileges api call error => ${error}`);
    throw error;
  }
}
