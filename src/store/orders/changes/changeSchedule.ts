import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { getUserId, getUserIntId } from '@/foundation/storage/sessionGetters';
import { officeOrderRequest } from '@/orders/offline/officeOrderRequest';
import { notDone, ONLY_AT_OFFICE, type Outcome } from '@/orders/outcome';
import { verdictOf } from '@/orders/requests/acceptedAnswer';
import type { EditOrderRequestType } from '@/orders/requests/orderBody';
import { markOrderSchedule, processEditOrder } from '@/orders/requests/orderWrites';
import { appFeedbackOrderEdited } from '@/session/appFeedback';
import { changeAtOffice, type OfficeChange } from './changeAtOffice';

type Cancellation = Pick<EditOrderRequestType, 'isCancelled' | 'cancelledDate' | 'canceledBy'>;

/** Sends the whole order as the office has it, on or off the schedule. */
const resend =
  (isScheduled: boolean, cancellation?: () => Promise<Cancellation>) =>
  async (orderUUID: string): Promise<Outcome | undefined> => {
    const office = await officeOrderRequest(orderUUID);
    if (!office) return undefined;
    if (office.unread.includes('services')) return notDone(ONLY_AT_OFFICE);
    const now = dayjs().format(DATETIME_FORMAT);
    const request = {
      ...office.request,
      createdById: await getUserId(),
      createdDate: now,
      scheduledDate: isScheduled ? now : '',
      isInProgress: isScheduled ? 0 : 1,
      ...(await cancellation?.()),
    };
    const outcome = verdictOf(await processEditOrder(request), 'id');
    if (outcome?.success) void appFeedbackOrderEdited();
    return outcome;
  };

const cancelled = async (): Promise<Cancellation> => ({
  isCancelled: 1,
  cancelledDate: dayjs().format(DATETIME_FORMAT),
  canceledBy: await getUserIntId(),
});
const notCancelled = async (): Promise<Cancellation> => ({
  isCancelled: 0,
  cancelledDate: '',
  canceledBy: null,
});

const changes = {
  unschedule: {
    question: {
      title: 'Unschedule Inspection?',
      message: 'Are you sure you want to unschedule the Inspection?',
      yes: { text: 'Unschedule' },
      no: { text: 'Discard', style: 'destructive' },
    },
    send: resend(false),
    success: 'Inspection successfully unscheduled.',
  },
  cancel: {
    question: {
      title: 'Cancel Order?',
      message: 'Order will be removed from any scheduling or timeline views.',
      yes: { text: 'Cancel Order', style: 'destructive' },
      no: { text: 'Never Mind' },
    },
    send: resend(false, cancelled),
    success: 'Inspection successfully cancelled.',
  },
  reActivate: {
    send: resend(true, notCancelled),
    success: 'Inspection successfully re-activated.',
  },
  schedule: {
    send: async (orderUUID) => verdictOf(await markOrderSchedule(orderUUID), 'success'),
    success: 'Order successfully scheduled!',
  },
} satisfies Record<string, OfficeChange>;

const changer = (name: keyof typeof changes) => (orderUUID: string | undefined) =>
  changeAtOffice(name, orderUUID, changes[name]);

/** Takes an order off the schedule, once the user agrees. */
export const unscheduledInspection = changer('unschedule');
/** Cancels an order, once the user agrees. */
export const cancelInspection = changer('cancel');
/** Puts a cancelled order back on the schedule. */
export const reActivateInspection = changer('reActivate');
/** Puts an unscheduled order on the schedule. */
export const scheduleInspection = changer('schedule');
