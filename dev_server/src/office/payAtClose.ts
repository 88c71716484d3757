import type { Call, Record_ } from '../contract.ts';
import { named, text } from './values.ts';

export const payAtCloseService = 'Pay at Close';
export const payAtCloseFee = 'Pay At Close Fee';

/** Fields of a title company and those of the order request that fill them. */
const titleFields: Record<string, string> = {
  name: 'titleName',
  email: 'titleEmail',
  contact: 'titleContact',
  addressLine1: 'titleAddress1',
  addressLine2: 'titleAddress2',
  city: 'titleCity',
  postalCode: 'titleZip',
  phoneNumber: 'titlePhone',
};

/** The number of the title company that the request describes; undefined when it describes none. */
function titleCompany({ store, company, body }: Call, order: Record_, current: Record_ | undefined) {
  const said: Record_ = {};
  for (const [field, key] of Object.entries(titleFields)) if (text(body[key])) said[field] = text(body[key]);
  const state = named(store, 'state', company, body.titleStateId);
  if (state) said.stateId = state.intId ?? 0;
  const id = text(body.titleId).toLowerCase();
  // The same new company sent a second time is still one company.
  const known = id
    ? named(store, 'title-company', company, id)
    : current?.name === said.name
      ? current
      : undefined;
  if (known) return store.update('title-company', company, String(known.id), said)?.tcId;
  if (!said.name) return undefined;
  const office = store.find('office', company, { id: order.office ?? null });
  const values = { ...said, officeId: office?.intId ?? null };
  return store.insert('title-company', company, id && !/^\d+$/.test(id) ? { ...values, id } : values).tcId;
}

/** Creates or removes the pay-at-close record as the services of the order ask for. Returns the order's flag. */
export function settlePayAtClose(call: Call, order: Record_): boolean {
  const { store, company, clock } = call;
  const orderId = order.orderId ?? null;
  const sids = store.list('order-service', company, { orderId }).map(({ serviceId = null }) => serviceId);
  const chosen = Boolean(store.find('service', company, { name: payAtCloseService, sid: sids }));
  const record = store.find('pac', company, { orderId });
  if (!chosen) {
    if (record && !record.isSigned) store.remove('pac', company, { orderId });
    return Boolean(record?.isSigned);
  }
  const current = record?.titleCompanyId
    ? store.find('title-company', company, { tcId: record.titleCompanyId })
    : undefined;
  const titleCompanyId = titleCompany(call, order, current);
  if (record) store.update('pac', company, Number(record.id), titleCompanyId ? { titleCompanyId } : {});
  else
    store.insert('pac', company, {
      orderId,
      titleCompanyId: titleCompanyId ?? null,
      createdDate: clock.now(),
      statusText: 'Awaiting signature',
    });
  return true;
}
