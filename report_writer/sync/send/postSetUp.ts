import { Caller } from '../../api/caller';
import { rwEndpoints } from '../../api/endpoints';
import { RequestError } from '../../api/request';
import type { Report } from '../../document/types';
import type { TemplateSetupRequest } from '../../reports/outboxes';
import { storeFirstCopy } from '../../reports/serviceCopy';
import { writePullTime } from '../reportTimes';
import { inSendLane, postWaitingSetUps } from './sender';
import { applySetUp, isReport } from './sendSteps';

const NO_ANSWER = 'The service did not answer.';

/** Without an answer the error holds the system's own words, such as "Failed to fetch". */
function reasonOf(error: unknown): unknown {
  if (!(error instanceof RequestError)) return error;
  if (error.status === undefined) return new Error(NO_ANSWER);
  return error.answer?.message ? new Error(error.answer.message) : error;
}

/**
 * Posts a set-up and gives the report as the service now holds it. That is stored when the device has no report;
 * else the stored templates get the service's ids. Rejects with a message for the inspector.
 */
export const postSetUp = (request: TemplateSetupRequest): Promise<Report> =>
  inSendLane(request.guid, async (signal) => {
    const { guid } = request;
    if (!(await postWaitingSetUps(guid, signal))) throw new Error(NO_ANSWER);
    const { data: answer, nextSince } = await Caller<Report>(
      'POST',
      rwEndpoints.SETUP_MASTER_TEMPLATES,
      request,
      signal,
    ).catch((error) => {
      throw reasonOf(error);
    });
    signal.throwIfAborted();
    if (answer.success !== true) throw new Error(answer.message || 'The templates could not be set up.');
    if (!isReport(answer.data, guid)) throw new Error('The service answered without a report.');
    if (await storeFirstCopy(guid, answer.data)) await writePullTime(guid, nextSince);
    else await applySetUp(guid, answer.data);
    return answer.data;
  });
