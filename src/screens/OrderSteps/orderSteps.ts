import { INSPECTION_ONLY, RADON_ONLY } from '@/foundation/constants/appConstants';
import * as routes from '@/foundation/constants/routeNames';
import { hasRadonVisits } from '@/orders/drafts/appointmentType';
import type { OrderFilledData } from '@/orders/drafts/drafts';
import { isPacService } from '@/orders/drafts/serviceChoice';

/** The steps of this folder. Sheets show most of them, too. */
export type OrderStepKey =
  /** Everything about the property. Only sheets have it; the other steps ask for a part of it each. */
  | 'PROPERTY_INFO'
  | 'PROPERTY_ADDRESS'
  | 'PROPERTY_FIGURES'
  | 'INSPECTION_INSPECTOR'
  | 'INSPECTION_TYPE'
  | 'FOUNDATION_TYPE'
  | 'PROPERTY_ACCESS'
  | 'PACKAGES_AND_SERVICES'
  | 'TYPE_OF_APPOINTMENT'
  | 'APPOINTMENT_DATE_TIME'
  | 'BOOK_INSPECTION_TIME'
  | 'PAC_COMPANY'
  | 'CUSTOMER_INFO'
  /** The client's form on a page of its own. */
  | 'CLIENT_FORM'
  | 'AGENT_INFO'
  | 'FEES';

export type WizardStep =
  | OrderStepKey
  | 'RADON_DROP_OFF_USER'
  | 'RADON_DROP_OFF'
  | 'RADON_PICK_UP_USER'
  | 'RADON_PICK_UP'
  | 'RADON_OTHER_INFO'
  | 'SUMMARY';

interface OrderStep {
  /** In a new order: the route, the position of the progress bar (of 14), and the next step. */
  create?: {
    route: string;
    progress?: number;
    next?: WizardStep | ((order: OrderFilledData, hasEquipment: boolean) => WizardStep | undefined);
  };
  /** In an edit and in the sheets. Most steps are followed by the fees, because a change may change the price. */
  edit?: { route?: string; next?: OrderStepKey | 'SUMMARY' };
}

/** After the appointment: the company that pays at the closing, if that service is chosen, else the client. */
const payerOrClient = ({ PACKAGES_AND_SERVICES }: OrderFilledData): WizardStep =>
  PACKAGES_AND_SERVICES.selectedServices?.some(isPacService) ? 'PAC_COMPANY' : 'CUSTOMER_INFO';

/** Without radon equipment there is nothing else to ask about the visits. */
const afterVisits = (order: OrderFilledData, hasEquipment: boolean): WizardStep =>
  hasEquipment ? 'RADON_OTHER_INFO' : payerOrClient(order);

/** A stored order, to which the visits are attached, has its client already. */
const afterOtherInfo = (order: OrderFilledData): WizardStep =>
  order.EDIT_SETTINGS?.orderUUID ? 'FEES' : payerOrClient(order);

/** Undefined until the packages step has set the type of the appointment. */
const afterTime = (order: OrderFilledData): WizardStep | undefined => {
  if (hasRadonVisits(order)) return 'RADON_DROP_OFF_USER';
  return order.TYPE_OF_APPOINTMENT.type === INSPECTION_ONLY.id ? payerOrClient(order) : undefined;
};

export const orderSteps: Record<WizardStep, OrderStep> = {
  PROPERTY_ADDRESS: {
    create: { route: routes.CREATE_ORDER_PROPERTY_ADDRESS, progress: 1, next: 'PROPERTY_FIGURES' },
    edit: { route: routes.EDIT_ORDER_PROPERTY_ADDRESS, next: 'FEES' },
  },
  INSPECTION_TYPE: {
    create: { route: routes.CREATE_ORDER_INSPECTION_TYPE, progress: 2, next: 'FOUNDATION_TYPE' },
    edit: { route: routes.EDIT_ORDER_INSPECTION_TYPE, next: 'FEES' },
  },
  PROPERTY_FIGURES: {
    create: { route: routes.CREATE_ORDER_PROPERTY_INFO, progress: 3, next: 'INSPECTION_INSPECTOR' },
    edit: { route: routes.EDIT_ORDER_PROPERTY_INFO, next: 'FEES' },
  },
  INSPECTION_INSPECTOR: {
    create: { route: routes.CREATE_ORDER_INSPECTION_INSPECTOR, progress: 4, next: 'INSPECTION_TYPE' },
  },
  FOUNDATION_TYPE: {
    create: { route: routes.CREATE_ORDER_FOUNDATION_TYPE, progress: 5, next: 'PROPERTY_ACCESS' },
    edit: { route: routes.EDIT_ORDER_FOUNDATION_TYPE, next: 'FEES' },
  },
  PROPERTY_ACCESS: {
    create: { route: routes.CREATE_ORDER_PROPERTY_ACCESS, progress: 6, next: 'PACKAGES_AND_SERVICES' },
    edit: { route: routes.EDIT_ORDER_PROPERTY_ACCESS, next: 'FEES' },
  },
  PACKAGES_AND_SERVICES: {
    create: { route: routes.CREATE_ORDER_PACKAGES_AND_SERVICES, progress: 7, next: 'APPOINTMENT_DATE_TIME' },
    edit: { route: routes.EDIT_ORDER_PACKAGES_AND_SERVICES, next: 'FEES' },
  },
  TYPE_OF_APPOINTMENT: {
    create: {
      route: routes.CREATE_ORDER_APPOINTMENT_TYPE,
      progress: 8,
      next: ({ TYPE_OF_APPOINTMENT: { type } }) =>
        type === RADON_ONLY.id ? 'RADON_DROP_OFF_USER' : 'APPOINTMENT_DATE_TIME',
    },
  },
  APPOINTMENT_DATE_TIME: {
    create: { route: routes.CREATE_ORDER_BOOKING_DURATION, progress: 9, next: 'BOOK_INSPECTION_TIME' },
    edit: { route: routes.EDIT_ORDER_BOOKING_DURATION, next: 'BOOK_INSPECTION_TIME' },
  },
  BOOK_INSPECTION_TIME: {
    create: { route: routes.CREATE_ORDER_BOOK_INSPECTION_TIME, progress: 10, next: afterTime },
    edit: { route: routes.EDIT_ORDER_BOOK_INSPECTION_TIME, next: 'FEES' },
  },
  RADON_DROP_OFF_USER: {
    create: { route: routes.CREATE_RADON_DROP_OFF_SELECT_USER, progress: 10, next: 'RADON_DROP_OFF' },
  },
  RADON_DROP_OFF: {
    create: { route: routes.CREATE_RADON_DROP_OFF, progress: 10, next: 'RADON_PICK_UP_USER' },
  },
  RADON_PICK_UP_USER: {
    create: { route: routes.CREATE_RADON_DROP_PICK_UP_SELECT_USER, progress: 10, next: 'RADON_PICK_UP' },
  },
  RADON_PICK_UP: {
    create: { route: routes.CREATE_RADON_DROP_PICK_UP, progress: 10, next: afterVisits },
  },
  RADON_OTHER_INFO: {
    create: { route: routes.CREATE_RADON_OTHER_RADON_INFO, progress: 10, next: afterOtherInfo },
  },
  PAC_COMPANY: {
    create: { route: routes.CREATE_PAC_COMPANY, progress: 11, next: 'CUSTOMER_INFO' },
    edit: { route: routes.EDIT_PAC_COMPANY, next: 'FEES' },
  },
  CUSTOMER_INFO: {
    create: { route: routes.CREATE_ORDER_CLIENT_INFO, progress: 13, next: 'AGENT_INFO' },
    edit: { route: routes.EDIT_ORDER_CLIENT_INFO, next: 'FEES' },
  },
  AGENT_INFO: {
    create: { route: routes.CREATE_ORDER_AGENT_INFO, progress: 13, next: 'FEES' },
    edit: { route: routes.EDIT_ORDER_AGENT_INFO, next: 'FEES' },
  },
  FEES: {
    create: { route: routes.CREATE_FEE, progress: 14, next: 'SUMMARY' },
    edit: { route: routes.EDIT_FEE, next: 'SUMMARY' },
  },
  SUMMARY: {
    create: { route: routes.CREATE_ORDER_APPOINTMENT_DETAIL },
    edit: { route: routes.EDIT_ORDER_APPOINTMENT_DETAIL },
  },
  CLIENT_FORM: { edit: { route: routes.EDIT_ORDER_CUSTOMER_INFO, next: 'FEES' } },
  PROPERTY_INFO: { edit: { next: 'FEES' } },
};

/** The route of the step that follows in a new order or in an edit. */
export function routeAfter(
  step: WizardStep,
  order: OrderFilledData,
  { isEdit = false, hasEquipment = false } = {},
): string | undefined {
  const mode = isEdit ? 'edit' : 'create';
  const next = orderSteps[step][mode]?.next;
  const following = typeof next === 'function' ? next(order, hasEquipment) : next;
  return following && orderSteps[following][mode]?.route;
}

/** The step that follows in a sheet; none at the end of the chain. */
export function stepAfterChange(step: OrderStepKey, hidesFees: boolean): OrderStepKey | undefined {
  const next = orderSteps[step].edit?.next;
  return next === 'SUMMARY' || (hidesFees && next === 'FEES') ? undefined : next;
}
