/*
 * Asks the service which of the given orders it has report data for; a failed request is logged
 * and resolves to a text, so callers must check for an array.
 */
import { logError } from '@/foundation/logger';
import { APICall } from '../api/apiCall';
import { rwEndpoints } from '../api/endpoints';

export interface InspectionCheck {
  /** UUID of the order. */
  guid: string;
  isRWDataPresent: boolean;
}

export const checkInspections = (guids: readonly string[], signal?: AbortSignal) =>
  APICall<InspectionCheck[]>({ url: rwEndpoints.CHECK_INSPECTION_EXIST, body: { guids }, signal }).catch(
    (error) => {
      logError(`CheckInspectionRWData ${error}`);
      return 'Error in inspection api';
    },
  );
