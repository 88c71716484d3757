import { isNotFound, type RequestOptions } from '@/foundation/office/apiClient';
import { reject } from '@/foundation/office/officeRequest';
import { type ChangeKind, isAccepted, isRefusal } from './acceptedAnswer';
import { type Look, lookAtOffice } from './lookAtOffice';

/**
 * The result of a change. When the answer neither confirmed nor refused it, this is what the office's list says
 * (`lookAtOffice`). After a deletion, `gone` means success.
 */
type Sent<Answer> = { is: 'stored'; answer: Answer } | { is: 'refused'; answer: Answer } | Look;

type Sendable = Exclude<ChangeKind, 'action'>;

/**
 * Sends a change of an order or event and finds out whether it was stored. A gateway that answers in the office's place
 * sends JSON too, with status 200 or 404. So only the record's `id` or a series' "success" confirms a save, and only
 * the office's list confirms a deletion. Other failures reject, as `send` does.
 */
export async function sendChange<Answer>(
  kind: Sendable,
  list: 'orders' | 'event',
  uuid: string,
  send: () => Promise<Answer>,
  options?: RequestOptions,
): Promise<Sent<Answer>> {
  const answer = await send().catch((error) => (isNotFound(error) ? undefined : reject(error)));
  if (kind !== 'delete' && answer !== undefined) {
    if (isAccepted(answer, kind)) return { is: 'stored', answer };
    if (isRefusal(answer)) return { is: 'refused', answer };
  }
  return lookAtOffice(list, uuid, options);
}
