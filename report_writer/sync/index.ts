import { type Param, setParams } from '@/foundation/actions';
import { logError } from '@/foundation/logger';
import { removeSetItem } from '@/foundation/storage/keyValueStorage';
import { APICall } from '../api/apiCall';
import { rwEndpoints } from '../api/endpoints';
import { exchangeToken, holdsOtherCompany } from '../api/token';
import { countUnsentRows, emptyTables } from '../database/maintenance';
import { Strings } from '../foundation/strings';

type Dispatch = (action: ReturnType<typeof setParams>) => unknown;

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
  if (await holdsOtherCompany()) await ClearAllLocalDb();
  await exchangeToken(companyName, signal);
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
  APICall<InspectionCheck[]>({ url: rwEndpoints.CHECK_INSPECTION_EXIST, body: { guids }, signal }).catch(
    (error) => {
      logError(`CheckInspectionRWData ${error}`);
      return 'Error in inspection api';
    },
  );

/** Removes what the report writer keeps on the device; with the flag, not the mark of whose data it is. */
export async function ClearAllLocalDb(keepsMark = false): Promise<true> {
  await emptyTables();
  if (!keepsMark) await removeSetItem(Strings.USER_DATA);
  return true;
}

/** How many reports, pictures and videos the service has not got yet. */
export const countUnsentReports = countUnsentRows;
