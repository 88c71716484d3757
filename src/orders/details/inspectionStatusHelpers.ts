import {
  STATUS_CANCELLED,
  STATUS_COMPLETED,
  STATUS_PAID,
  STATUS_SCHEDULED,
  STATUS_SIGNED,
  STATUS_UNPAID,
  STATUS_UNSCHEDULED,
  STATUS_UNSIGNED,
} from '@/foundation/constants/statuses';
import type { InspectionDetail } from './inspectionDetail';

/** The dates of a search result that tell the order's state. They are empty or missing until it is reached. */
interface SearchedStates {
  canceledDate?: unknown;
  completedDate?: unknown;
  scheduledDate?: unknown;
  signedDate?: unknown;
  paidDate?: unknown;
}

const appointmentStatus = (cancelled: unknown, completed: unknown, scheduled: unknown) => {
  if (cancelled) return STATUS_CANCELLED;
  if (completed) return STATUS_COMPLETED;
  return scheduled ? STATUS_SCHEDULED : STATUS_UNSCHEDULED;
};
const agreementStatus = (signed: unknown) => (signed ? STATUS_SIGNED : STATUS_UNSIGNED);
const paymentStatus = (paid: unknown) => (paid ? STATUS_PAID : STATUS_UNPAID);

type States<Field extends keyof InspectionDetail> = Partial<Pick<InspectionDetail, Field>>;

export const getAppointmentStatus = (order: States<'isCancelled' | 'isCompleted' | 'scheduledDate'>) =>
  appointmentStatus(order.isCancelled, order.isCompleted, order.scheduledDate);
export const getAgreementStatus = (order: States<'signed'>) => agreementStatus(order.signed);
export const getPaymentStatus = (order: States<'isPaid'>) => paymentStatus(order.isPaid);

export const getAppointmentStatusFromSearch = (row: SearchedStates) =>
  appointmentStatus(row.canceledDate, row.completedDate, row.scheduledDate);
export const getAgreementStatusFromSearch = (row: SearchedStates) => agreementStatus(row.signedDate);
export const getPaymentStatusFromSearch = (row: SearchedStates) => paymentStatus(row.paidDate);
