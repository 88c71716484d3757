import { SMS_FAILURE_MESSAGE, TEXT_MAY_BE_SENT } from '@/foundation/constants/texts';
import { getApiBaseUrl } from '@/foundation/office/apiClient';
import { mayBeDone, officeGet, queryOf, reject } from '@/foundation/office/officeRequest';
import type { InspectionDetail } from '@/orders/details/inspectionDetail';
import { done, notDone, type Outcome } from '@/orders/outcome';
import { fromOffice } from '@/session/fromOffice';

interface LinkRequest {
  channel: 'SMS';
  clientUUID?: string;
  orderUUID?: string;
}

/** Makes the office send a client the link to a page about their order. */
const linkRequest =
  (name: string, path: string) =>
  ({ channel, clientUUID, orderUUID }: LinkRequest): Promise<{ status?: string; message?: string }> =>
    officeGet(
      name,
      (key) =>
        `${getApiBaseUrl(key)}/${path}?${queryOf({ channel, clientUUID: clientUUID || undefined, orderUUID: orderUUID || undefined })}`,
      { read: fromOffice, onFailure: reject },
    );

export const sendPaymentLink = linkRequest('sendPaymentLink', 'send-payment-link');
export const sendAgreementLink = linkRequest('sendAgreementLink', 'send-sign-agreement-link');

type LinkedOrder = Pick<InspectionDetail, 'id' | 'client' | 'clientUUID' | 'clientDisplayName'>;

/** Sends one of these links to the order's client as a text message. An answer without a status means success. */
export async function textToClient(send: typeof sendPaymentLink, order: LinkedOrder): Promise<Outcome> {
  const { id: orderUUID, client, clientUUID = client?.id, clientDisplayName } = order;
  try {
    const answer = await send({ channel: 'SMS', clientUUID, orderUUID });
    if (answer?.status === 'error') return notDone(SMS_FAILURE_MESSAGE);
    return done(`Text message sent to ${clientDisplayName || client?.display || client?.mobilePhone || ''}`);
  } catch (error) {
    return notDone(mayBeDone(error) ? TEXT_MAY_BE_SENT : SMS_FAILURE_MESSAGE);
  }
}
