import type { OfficeRecord } from '@/database/columns';
import type { AgentRow } from '@/database/tables/agentTable';
import { referenceId } from '@/database/values';

const CONTACT_FIELDS = [
  'id',
  'first',
  'last',
  'display',
  'workPhone',
  'homePhone',
  'mobilePhone',
  'mobilePhone2',
  'mobilePhone3',
  'email',
  'sendSMS',
] as const;

/** A client or agent as an order request names them. */
export type UserContact = Partial<Pick<AgentRow, (typeof CONTACT_FIELDS)[number]>>;

/** Without a person every field is absent. */
export const toUserContact = (person?: Partial<AgentRow> | null): UserContact =>
  Object.fromEntries(person ? CONTACT_FIELDS.map((field) => [field, person[field]]) : []);

/** The office's record of an order's package, by its own reference fields. */
export const toOrderPackageDB = (record: OfficeRecord) => ({
  id: record.id,
  packageId: record.packageId,
  orderId: record.orderId,
  packageuuid: referenceId(record.package),
  orderuuid: referenceId(record.order),
  createdById: record.createdById,
  createdDate: record.createdDate,
});

export const toOrderServiceDB = (record: OfficeRecord) => ({
  id: record.id,
  orderId: record.orderId,
  serviceId: record.serviceId,
  orderuuid: referenceId(record.order),
  serviceuuid: referenceId(record.service),
});
