import { LONG_DATE_FORMAT, SHORT_TIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs, type Moment } from '@/foundation/format/dates';
import { getApiBaseUrl } from '@/foundation/office/apiClient';
import { officeGet, queryOf, reject } from '@/foundation/office/officeRequest';
import type { Outcome } from '@/orders/outcome';
import { asListOrNone, asReply, outcomeOf } from './reply';

/** An e-mail in the office's queue for an order. */
export interface EmailEvent {
  Id: number | string;
  schema?: { Active?: boolean; Name?: string };
  OnHold?: boolean;
  Sent?: boolean;
  /** Empty when the office has processed the e-mail and sent nothing. */
  SentUUID?: string[] | string | null;
  /** Null while it waits on an event of the order. */
  SendDateTime?: string | null;
  Read?: boolean;
  Bounce?: boolean;
  recipients?: { name?: string; email?: string; uuid?: string }[];
}

export const MAY_BE_SENT = 'The e-mail may have been sent. Please check before you try again.';

export const getEmailEvents = (orderIntId: number): Promise<EmailEvent[]> =>
  officeGet('getEmailEvents', (key) => `${getApiBaseUrl(key)}/get-email-event?orderId=${orderIntId}`, {
    read: ({ data }) => asListOrNone<EmailEvent>(data),
    onFailure: reject,
  });

export const emailEventAction = async (id: EmailEvent['Id'], action: 'Send' | 'Resend'): Promise<Outcome> =>
  outcomeOf(
    await officeGet(
      'emailEventAction',
      (key) => `${getApiBaseUrl(key)}/email-event-action?${queryOf({ emailEventQueueId: id, action })}`,
      asReply,
    ),
    MAY_BE_SENT,
  );

function timeUntil(planned: Moment, now: Moment): string {
  if (planned.isBefore(now)) return 'any minute now';
  const minutes = planned.diff(now, 'minute');
  const [days, hours] = [Math.floor(minutes / 1440), Math.floor(minutes / 60)];
  if (hours === 0) return `${minutes}m`;
  return `${days > 0 ? `${days} day${days > 1 ? 's' : ''} ` : ''}${hours % 24}h ${minutes % 60}m `;
}

export interface EmailStatus {
  before?: string;
  chip: string;
  /** Names the chip's colours. */
  look: 'Cancelled' | 'Signed' | 'Unsigned' | 'Completed';
  after?: string;
}

export function statusOfEmail(
  { schema, OnHold, Sent, SentUUID, SendDateTime }: EmailEvent,
  now: Moment,
): EmailStatus {
  const time = SendDateTime ? dayjs(SendDateTime) : undefined;
  const day = time?.format(LONG_DATE_FORMAT);
  if (schema?.Active === false) return { chip: 'Email Event Disabled', look: 'Cancelled' };
  if (OnHold) return { chip: 'On Hold', look: 'Cancelled' };
  if (Sent && !SentUUID?.length)
    return { chip: 'Not Sent', look: 'Cancelled', after: day && `Determined at ${day}` };
  if (Sent)
    return { chip: 'Sent', look: 'Signed', after: time && `${day} at ${time.format(SHORT_TIME_FORMAT)}` };
  if (!time) return { before: 'Will send in', chip: 'Waiting on Event', look: 'Unsigned' };
  return { before: 'Will send in', chip: timeUntil(time, now), look: 'Completed' };
}

/** `isDue`: the planned time has passed, so the office will send the e-mail without the button. */
export const actionOfEmail = ({ Sent, Read, Bounce, SendDateTime }: EmailEvent, now: Moment) =>
  Sent
    ? ({ action: 'Resend', label: 'Resend', isRead: Boolean(Read && !Bounce), isDue: false } as const)
    : ({
        action: 'Send',
        label: 'Send now',
        isRead: false,
        isDue: Boolean(SendDateTime) && dayjs(SendDateTime).isBefore(now),
      } as const);
