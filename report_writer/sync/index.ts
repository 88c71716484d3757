import { type Param, setParams } from '@/foundation/actions';
import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { logError } from '@/foundation/logger';
import { getConfigFromFirebase } from '@/foundation/office/remoteConfig';
import { getData, getObjectData, removeSetItem } from '@/foundation/storage/keyValueStorage';
import { getAccessToken, getCompanyKey, getRefreshToken } from '@/foundation/storage/sessionGetters';
import { QAV_API_ACCESS_TOKEN_RENEW_ON } from '@/foundation/storage/storageKeys';
import { keyValue } from '@/platform/keyValue';
import { APICall, storeToken } from '../api/apiCall';

/** Whose log-in the last run has used, without its tokens. */
const USER_DATA = 'rwQAVuserData';

type Dispatch = (action: ReturnType<typeof setParams>) => unknown;

/** Gets a token of the report writer's service for that of the office service. */
async function exchangeToken(companyName: string, signal?: AbortSignal): Promise<void> {
  const renewal = await getData(QAV_API_ACCESS_TOKEN_RENEW_ON);
  const company_key = await getCompanyKey();
  const shown = {
    company_key,
    company_name: companyName,
    expiry_date: renewal ? dayjs(renewal, DATETIME_FORMAT).utc().format(DATETIME_FORMAT) : '',
  };
  await keyValue.set(USER_DATA, JSON.stringify(shown));
  const form = new FormData();
  const fields = {
    parent_company_token: getConfigFromFirebase('RW_parent_company_token'),
    ...shown,
    qav_access_token: await getAccessToken(),
    qav_refresh_token: await getRefreshToken(),
  };
  for (const [name, value] of Object.entries(fields)) form.append(name, value);
  try {
    const token = await APICall<string>('get-access-token', form, signal);
    // refused: the token before it may still serve
    if (typeof token === 'string') await storeToken({ company_key, data: token });
  } catch (error) {
    logError(`getAccessToken call err ${error}`);
  }
}

/** The progress that a run shows, in percent. */
const STEPS = [10, 20, 30, 40, 50, 60, 70, 90];

/**
 * Brings the report writer up to date. It keeps no data on the device yet, so a run gets the token that its
 * requests need and ends.
 */
export async function BulkSync(
  dispatch: Dispatch,
  companyName: string,
  _recentOrders: readonly string[],
  signal?: AbortSignal,
): Promise<true> {
  const before = await getObjectData<{ company_key: string }>(USER_DATA);
  await exchangeToken(companyName, signal);
  if (before && before.company_key !== (await getCompanyKey())) await ClearAllLocalDb(true);
  for (const value of STEPS) {
    const progress: Param = { label: 'isSyncingCompletedUrlPercentage', value };
    dispatch(setParams(progress));
  }
  return true;
}

export interface InspectionCheck {
  /** UUID of the order. */
  guid: string;
  isRWDataPresent: boolean;
}

/**
 * For which of the orders the service holds a report: a list, true when it has nothing to say, false when it
 * refuses, a text when it can't be asked.
 */
export const CheckInspectionRWData = (
  guids: readonly string[],
  signal?: AbortSignal,
): Promise<InspectionCheck[] | boolean | string> =>
  APICall<InspectionCheck[]>('check-inspections-exist', { guids }, signal).catch((error) => {
    logError(`CheckInspectionRWData ${error}`);
    return 'Error in inspection api';
  });

/** Removes what the report writer keeps on the device; with the flag, not the mark of whose data it is. */
export async function ClearAllLocalDb(keepsMark = false): Promise<true> {
  if (!keepsMark) await removeSetItem(USER_DATA);
  return true;
}

/** How many reports, pictures and videos the service has not got yet. None are made on the device so far. */
export const countUnsentReports = async (): Promise<number> => 0;
