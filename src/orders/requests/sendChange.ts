import { isNotFound, type RequestOptions } from '@/foundation/office/apiClient';
import { reject } from '@/foundation/office/officeRequest';
import { type Confirmation, isAccepted, isRefusal } from './acceptedAnswer';
import { type Look, lookAtOffice } from './lookAtOffice';

/**
 * The result of a change. When the answer neither confirmed nor refused it, this is what the office's list says
 * (`lookAtOffice`). After a deletion, `gone` means success.
 */
type Sent<Answer> = { is: 'stored'; answer: Answer } | { is: 'refused'; answer: Answer } | Look;

/** What confirms each kind of change in its answer. Only the office's list confirms a deletion. */
const CONFIRMED_BY = {
  create: 'id',
  edit: 'id',
  editSeries: 'success',
  delete: undefined,
} as const satisfies Record<string, Confirmation | undefined>;

/**
 * Sends a change of an order or event and finds out whether it was stored. A gateway that answers in the office's place
 * sends JSON too, with status 200 or 404. So only the record's `id` or a series' "success" confirms a save, and only
 * the office's list confirms a deletion. Other failures reject, as `send` does.
 */
export async function sendChange<Answer>(
  kind: keyof typeof CONFIRMED_BY,
  list: 'orders' | 'event',
  uuid: string,
  send: () => Promise<Answer>,
  options?: RequestOptions,
): Promise<Sent<Answer>> {
  const answer = await send().catch((error) => (isNotFound(error) ? undefined : reject(error)));
  const by = CONFIRMED_BY[kind];
  if (by && answer !== undefined) {
    if (isAccepted(answer, by)) return { is: 'stored', answer };
    if (isRefusal(answer)) return { is: 'refused', answer };
  }
  return lookAtOffice(list, uuid, options);
}
