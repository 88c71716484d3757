import type { ComponentType } from 'react';
import { loadable } from '@/components/display/loadable';
import * as names from '@/foundation/constants/routeNames';
import * as headers from '@/navigation/headers/headerOptions';
import { orderSteps, type WizardStep } from '@/screens/OrderSteps/orderSteps';
import { stepScreens } from '@/screens/OrderSteps/stepScreens';
import type { Route } from './RouteStack';
import * as services from './serviceScreens';

type Shown = readonly [route: string, screen: ComponentType];

const row = ([route, screen]: Shown, header: Route['header']): Route => ({ route, screen, header });

const getProgressBarPercent = (step: number, total: number) => (100 / total) * step;

interface StepHeader {
  /** The progress bar's step; without it there is no bar. It depends only on the route, not on the steps before. */
  step?: number;
  hideBackButton?: boolean;
}

/** The steps of a flow that creates something. */
const creating = (screenType: string, total: number, rows: readonly (readonly [...Shown, StepHeader])[]) =>
  rows.map(([route, screen, { step, hideBackButton }]) =>
    row(
      [route, screen],
      headers.createHeader({
        processPercent: step && getProgressBarPercent(step, total),
        screenType,
        hideBackButton,
        redirectToScreen: names.CALENDAR,
      }),
    ),
  );

const confirmation = (...shown: Shown): Route => ({
  ...row(shown, headers.emptyHeader()),
  options: { gestureEnabled: false },
});

const screens: Record<WizardStep, ComponentType> = {
  ...stepScreens,
  RADON_DROP_OFF_USER: services.DropOffPerson,
  RADON_DROP_OFF: services.RadonDropOff,
  RADON_PICK_UP_USER: services.PickUpPerson,
  RADON_PICK_UP: services.RadonPickUp,
  RADON_OTHER_INFO: services.RadonOtherInfo,
  SUMMARY: loadable(() => import('@/screens/NewAppointment/Summary/AppointmentDetail'), 'AppointmentDetail'),
};

/** The steps of an order in a stack. With `ownProgress` only these steps, with their progress in that stack. */
const stepsOfOrder = (total: number, ownProgress?: Partial<Record<WizardStep, number>>) =>
  creating(
    names.CREATE_ORDER,
    total,
    (Object.keys(ownProgress ?? orderSteps) as WizardStep[]).flatMap((key) => {
      const { create } = orderSteps[key];
      const step = ownProgress ? ownProgress[key] : create?.progress;
      return create ? [[create.route, screens[key], { step, hideBackButton: !step || step === 1 }]] : [];
    }),
  );

const ancillary = (total: number, timeStep: number) => [
  ...creating(names.CREATE_ANCILLARY, total, [
    [names.SELECT_ANCILLARY_SERVICE, services.AncillaryServiceType, { step: 1, hideBackButton: true }],
    [names.ATTACH_TO_ORDER, services.AttachToOrder, { step: 2 }],
    [names.SELECT_ANCILLARY_INSPECTOR, services.AncillaryInspector, { step: 3 }],
    [names.SELECT_ANCILLARY_DATE_TIME, services.AncillaryBookTime, { step: timeStep }],
    [names.ANCILLARY_FEES, services.AncillaryFee, { step: 4 }],
    [names.ANCILLARY_SUMMARY, services.AncillarySumary, { step: total, hideBackButton: true }],
  ]),
  confirmation(names.CREATE_ANCILLARY_SERVICE_CONFIRMATION, services.AncillaryConfirmation),
];

export const newAncillaryService: readonly Route[] = [
  ...ancillary(10, 4),
  ...stepsOfOrder(10, {
    RADON_DROP_OFF_USER: 3,
    RADON_DROP_OFF: 4,
    RADON_PICK_UP_USER: 5,
    RADON_PICK_UP: 6,
    RADON_OTHER_INFO: 6,
    PAC_COMPANY: 7,
    CUSTOMER_INFO: 7,
    AGENT_INFO: 8,
    FEES: 9,
  }),
];

export const newOtherEvent: readonly Route[] = [
  ...creating(names.CREATE_OTHER_EVENT, 5, [
    [names.CREATE_OTHER_EVENT_DESCRIPTION, services.EventDescription, { step: 1, hideBackButton: true }],
    [names.CREATE_OTHER_EVENT_SCHEDULES, services.EventSchedule, { step: 2 }],
    [names.CREATE_OTHER_EVENT_RECURRENCE, services.Recurrence, { step: 3 }],
    [names.CREATE_OTHER_EVENT_RECURRENCE_END_DATE, services.RecurrenceEndDate, { step: 4 }],
    [names.CREATE_OTHER_EVENT_SUMMARY, services.EventSummary, { step: 5, hideBackButton: true }],
  ]),
  confirmation(names.CREATE_OTHER_EVENT_CONFIRMATION, services.EventConfirmation),
];

/** Everything that is booked step by step. */
export const newAppointment: readonly Route[] = [
  row(
    [
      names.NEW_APPOINTMENT_OPTIONS,
      loadable(() => import('@/screens/NewAppointment/AppointmentOptions'), 'AppointmentOptions'),
    ],
    headers.emptyHeaderWithHardCloseOnlyOptionToPreviousScreen(),
  ),
  ...stepsOfOrder(14),
  confirmation(
    names.CREATE_ORDER_BOOKING_CONFIRMATION,
    loadable(() => import('@/screens/NewAppointment/BookingConfirmation'), 'BookingConfirmation'),
  ),
  ...ancillary(5, 3),
  ...newOtherEvent,
];

/** An edit that opens on its summary. The cross of a step leads back there; the summary's own ends the edit. */
const editing = (screenType: string, summary: Shown, rows: readonly Shown[]): Route[] => [
  row(summary, headers.editHeader({ screenType, hideBackButton: true })),
  ...rows.map((shown) =>
    row(
      shown,
      headers.editHeader({
        screenType,
        // The one step that follows another, the packages.
        hideBackButton: shown[0] !== names.EDIT_PAC_COMPANY,
        redirectToScreen: summary[0],
      }),
    ),
  ),
];

const stepsOfEdit = Object.entries(orderSteps).flatMap(([step, { edit }]): Shown[] =>
  edit?.route && step !== 'SUMMARY' ? [[edit.route, screens[step as WizardStep]]] : [],
);

export const editInspection = editing(
  names.EDIT_INSPECTION,
  [names.EDIT_ORDER_APPOINTMENT_DETAIL, screens.SUMMARY],
  stepsOfEdit,
);

export const editEvent = editing(
  names.EDIT_OTHER_EVENT,
  [names.EDIT_OTHER_EVENT_SUMMARY, services.EventSummary],
  [
    [names.EDIT_OTHER_EVENT_DESCRIPTION, services.EventDescription],
    [names.EDIT_OTHER_EVENT_SCHEDULES, services.EventSchedule],
    [names.EDIT_OTHER_EVENT_RECURRENCE, services.Recurrence],
    [names.EDIT_OTHER_EVENT_RECURRENCE_END_DATE, services.RecurrenceEndDate],
  ],
);

/** The edit of one radon visit. Every cross leads back to the visit's details, after a question. */
const editingRadon = (screenType: string, visit: readonly Shown[]): Route[] =>
  (
    [
      [names.ANCILLARY_SUMMARY, services.AncillarySumary],
      ...visit,
      [names.EDIT_RADON_OTHER_RADON_INFO, services.RadonOtherInfo],
      [names.EDIT_FEE, stepScreens.FEES],
    ] satisfies Shown[]
  ).map((shown, index) => row(shown, headers.editHeader({ screenType, hideBackButton: index === 0 })));

export const editRadonDropOff = editingRadon(names.EDIT_RADON_DROP_OFF, [
  [names.EDIT_RADON_DROP_OFF_SELECT_USER, services.DropOffPerson],
  [names.EDIT_RADON_DROP_OFF_SCREEN, services.RadonDropOff],
]);

export const editRadonPickUp = editingRadon(names.EDIT_RADON_PICKUP, [
  [names.EDIT_RADON_PICK_UP_SELECT_USER, services.PickUpPerson],
  [names.EDIT_RADON_PICKUP_SCREEN, services.RadonPickUp],
]);
