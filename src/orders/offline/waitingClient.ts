import type { Tx } from '@/database/db';
import { waitingClientDetails } from '@/database/tables/orders/waitingClientDetailsTable';
import type { ContactRequest, PersonDetails } from '@/orders/requests/orderBody';
import { ADDRESS_AND_NOTES, filledFields } from '@/orders/requests/requestFields';

/**
 * The client's address and notes that were entered with an order and are not sent yet. `{}` when they were entered for
 * another client.
 */
export async function readClientDetails(
  orderUUID: string,
  clientId: ContactRequest['id'],
  tx?: Tx,
): Promise<PersonDetails> {
  const [stored] = (await waitingClientDetails.fetch(orderUUID, tx)) as ContactRequest[];
  return stored?.id === clientId ? filledFields(stored, ADDRESS_AND_NOTES) : {};
}

/** Adds the client's address and notes to those stored before, since a later edit may not include them again. */
export async function keepClientDetails(orderUUID: string, client: ContactRequest, tx: Tx): Promise<void> {
  const typed = filledFields(client, ADDRESS_AND_NOTES);
  if (Object.keys(typed).length === 0) return;
  const earlier = await readClientDetails(orderUUID, client.id, tx);
  await waitingClientDetails.store(orderUUID, { ...earlier, ...typed, id: client.id }, tx);
}
