import type { InspectionDetail } from '@/orders/details/inspectionDetail';

/** Whether links can be texted to the order's client. */
export const acceptsTexts = ({ client }: Pick<InspectionDetail, 'client'>): boolean =>
  Boolean(client?.mobilePhone && client.sendSMS);
