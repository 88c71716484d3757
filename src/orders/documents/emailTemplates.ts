import { getApiBaseUrl } from '@/foundation/office/apiClient';
import { officeGet, queryOf, reject } from '@/foundation/office/officeRequest';
import { getOfficeId } from '@/foundation/storage/sessionGetters';
import type { Outcome } from '@/orders/outcome';
import { MAY_BE_SENT } from './emailEvents';
import { asListOrNone, asReply, outcomeOf } from './reply';

interface EmailTemplate {
  id?: string | number;
  name: string;
}

export async function getEmailTemplateService(): Promise<EmailTemplate[]> {
  const office = await getOfficeId();
  return officeGet(
    'getEmailTemplateService',
    (key) => `${getApiBaseUrl(key)}/email-template?$select=id,name&$filter=office/any{id in {${office}}}`,
    { read: asListOrNone<EmailTemplate>, onFailure: reject },
  );
}

export async function sendEmailTemplate(
  orderUUID: string,
  templateId: EmailTemplate['id'],
  emails: readonly string[],
  message: string,
): Promise<Outcome> {
  const query = queryOf({
    orderId: orderUUID,
    templateId: templateId ?? '',
    emails: emails.join(','),
    message,
  });
  return outcomeOf(
    await officeGet(
      'sendEmailTemplate',
      (key) => `${getApiBaseUrl(key)}/send-email-template?${query}`,
      asReply,
    ),
    MAY_BE_SENT,
  );
}
