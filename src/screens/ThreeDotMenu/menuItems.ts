import {
  CALENDAR_EVENT_DETAIL,
  INSPECTION_DETAILS,
  NEW_CALENDAR_EVENT_DETAIL,
  NEW_INSPECTION_DETAILS,
} from '@/foundation/constants/routeNames';
import type { InspectionDetail } from '@/orders/details/inspectionDetail';
import type { svgIcons } from '@/styles/icons';

/** What the screen's header says about the appointment and about the user's rights. */
export interface MenuFlags {
  showEditOption: boolean;
  showDeleteOption: boolean;
  isScheduled: boolean;
}

/** The order on which the items below the first three act. */
export type HeldOrder = Pick<InspectionDetail, 'orderId' | 'scheduledDate' | 'isCancelled'>;

export type ScreenKind = 'inspection' | 'event' | 'radon';

interface Menu extends MenuFlags {
  kind: ScreenKind;
  order?: HeldOrder;
}

interface Item {
  action: string;
  /** One for each kind of screen where they differ. */
  label: string | Partial<Record<ScreenKind, string>>;
  icon?: keyof typeof svgIcons;
  isShown?: (menu: Menu) => unknown;
}

const hasOrder = ({ order }: Menu) => order;

/** The three-dot menu of the appointment screens, top down. */
const menuItems = [
  {
    action: 'edit',
    label: { inspection: 'Edit Inspection', event: 'Edit Event', radon: 'Edit Radon' },
    icon: 'pencilSVG',
    isShown: ({ kind, showEditOption, isScheduled }) =>
      showEditOption && (isScheduled || kind !== 'inspection'),
  },
  {
    action: 'reassign',
    label: 'Reassign Inspection',
    icon: 'pencilSVG',
    isShown: ({ kind, showEditOption, isScheduled }) =>
      showEditOption && !isScheduled && kind === 'inspection',
  },
  {
    action: 'delete',
    label: { inspection: 'Delete Inspection', event: 'Delete Event', radon: 'Delete Radon' },
    icon: 'deleteSVG',
    isShown: ({ showDeleteOption }) => showDeleteOption,
  },
  { action: 'signAgreement', label: 'Sign Agreement', icon: 'signAgreementSVG', isShown: hasOrder },
  {
    action: 'addPayment',
    label: 'Add Payment',
    icon: 'addPaymentSVG',
    isShown: ({ order }) => order?.orderId,
  },
  { action: 'reports', label: 'View & Upload Reports', icon: 'uploadReportSVG', isShown: hasOrder },
  { action: 'emailEvents', label: 'View Email Events', icon: 'emailEventSVG', isShown: hasOrder },
  { action: 'sendEmail', label: 'Send Email', icon: 'sendEmail', isShown: hasOrder },
  { action: 'addPhoto', label: 'Add Property Photo', icon: 'cameraDarkGrey', isShown: hasOrder },
  {
    action: 'unschedule',
    label: 'Unschedule Order',
    icon: 'unscheduleSVG',
    isShown: ({ order }) => order?.scheduledDate,
  },
  {
    action: 'cancel',
    label: 'Cancel Order',
    icon: 'cancelSVG',
    isShown: ({ order }) => order && !order.isCancelled,
  },
  {
    // a note, nothing to press
    action: 'note',
    label: 'Use the web platform to edit unscheduled orders',
    isShown: ({ isScheduled }) => !isScheduled,
  },
] as const satisfies Item[];

export type MenuAction = (typeof menuItems)[number]['action'];

export interface VisibleItem {
  action: MenuAction;
  label: string;
  icon?: keyof typeof svgIcons;
}

const KINDS: Record<string, ScreenKind> = {
  [INSPECTION_DETAILS]: 'inspection',
  [NEW_INSPECTION_DETAILS]: 'inspection',
  [CALENDAR_EVENT_DETAIL]: 'event',
  [NEW_CALENDAR_EVENT_DETAIL]: 'event',
};

export const screenKind = (screen: string): ScreenKind => KINDS[screen] ?? 'radon';

/** What the menu offers on a screen. An event belongs to no order, whatever order was opened before it. */
export function visibleItems(
  screen: string,
  flags: MenuFlags,
  heldOrder: HeldOrder | null | undefined,
): VisibleItem[] {
  const kind = screenKind(screen);
  const menu = { ...flags, kind, order: (kind !== 'event' && heldOrder) || undefined };
  return (menuItems as readonly (Item & { action: MenuAction })[])
    .filter(({ isShown }) => !isShown || isShown(menu))
    .map(({ action, label, icon }) => ({
      action,
      label: typeof label === 'string' ? label : (label[kind] ?? ''),
      icon,
    }));
}
