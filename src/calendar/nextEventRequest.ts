import { getEventBaseUrl } from '@/foundation/apiClient';
import { DATETIME_FORMAT } from '@/foundation/dateFormats';
import type { Moment } from '@/foundation/dates';
import { expandEventsUrl } from '@/foundation/officeQueries';
import { nothing, officeGet } from '@/foundation/officeRequest';
import { findUserId } from '@/foundation/sessionGetters';
import { type NextEventModel, toNextEventModel } from './nextAndLastEvent';

/** The user's first appointment from then on; one without fields when there is none, nothing on a failure. */
export async function getNextEvent(from: Moment): Promise<NextEventModel | undefined> {
  const userId = await findUserId();
  if (!userId) return undefined;
  const filter = `startDate ge {${from.format(DATETIME_FORMAT)}} and order/any{duration gt {0}} and user/any{id eq {${userId}}})`;
  return officeGet(
    'getNextEvent',
    (key) => `${getEventBaseUrl(key)}?$filter=${filter}&${expandEventsUrl}&$top=1&$orderby=startDate`,
    { onFailure: nothing, read: ([event]) => toNextEventModel(event) },
  );
}
