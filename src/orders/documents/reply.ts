import { asRecords } from '@/foundation/lists';
import { OfficeRequestError } from '@/foundation/office/apiClient';
import {
  done,
  MUST_SYNC_FIRST,
  NO_CONNECTION,
  noAnswer,
  notDone,
  type Outcome,
  TRY_AGAIN,
} from '@/orders/outcome';
import { isAccepted, refusalOf } from '@/orders/requests/acceptedAnswer';
import { fromOffice } from '@/session/fromOffice';

/** The result of a write that must not be sent twice. */
export type Reply =
  /** The answer is the office's own, has status 200 and is no refusal. The office may still have stored nothing. */
  | { kind: 'answered'; answer: Record<string, unknown> }
  /** The office has not carried it out. */
  | { kind: 'refused'; text: string }
  /** It may have been carried out. */
  | { kind: 'unknown' };

/** For an order that the office does not know by a number yet. */
export const UNKNOWN_ORDER = notDone(MUST_SYNC_FIRST);

/** `answer` is undefined when it could not be read. */
export function readReply(status: number | undefined, answer: unknown): Reply {
  if (status && status >= 400 && status < 500) return { kind: 'refused', text: refusalOf(answer) };
  if (status !== 200 || answer === undefined) return { kind: 'unknown' };
  const record = (
    typeof answer === 'object' && answer !== null && !Array.isArray(answer) ? answer : {}
  ) as Record<string, unknown>;
  return isAccepted(record, 'noError')
    ? { kind: 'answered', answer: record }
    : { kind: 'refused', text: refusalOf(record) };
}

/** The `read` and `onFailure` of an office request that gives a `Reply`. */
export const asReply = {
  read: async (answer: unknown) => readReply(200, await fromOffice(answer)),
  onFailure(error: unknown): Reply {
    if (error === 'Offline') return { kind: 'refused', text: NO_CONNECTION };
    return error instanceof OfficeRequestError ? readReply(error.status, error.answer) : { kind: 'unknown' };
  },
};

/** For an e-mail or a deletion: any answer but a refusal means success. `doubt` is shown when there was no answer. */
export function outcomeOf(reply: Reply, doubt: string): Outcome {
  if (reply.kind === 'answered') return done();
  return reply.kind === 'refused' ? notDone(reply.text || TRY_AGAIN) : noAnswer(doubt);
}

/** For the lists of an order, where the office says null for none. */
export const asListOrNone = <Item extends object>(answer: unknown): Item[] =>
  answer === null ? [] : asRecords(answer);
