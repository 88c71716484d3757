import type { ComponentType } from 'react';
import { loadable } from '@/components/display/loadable';
import * as names from '@/foundation/constants/routeNames';
import * as headers from '@/navigation/headerOptions';
import * as steps from '@/screens/OrderSteps/stepScreens';
import type { Route } from './RouteStack';

const AppointmentDetail = loadable(
  () => import('@/screens/NewAppointment/Summary/AppointmentDetail'),
  'AppointmentDetail',
);

/** A route with its screen, or with the name of a screen that is not there yet. */
type Shown = readonly [route: string, screen: ComponentType | string];

const row = ([route, screen]: Shown, header: Route['header']): Route =>
  typeof screen === 'string' ? { route, coming: screen, header } : { route, screen, header };

const getProgressBarPercent = (step: number, total: number) => (100 / total) * step;

interface Place {
  /** Without it there is no bar. It belongs to the route, whatever way leads there. */
  step?: number;
  hideBackButton?: boolean;
}

/** The steps of a flow that creates something. */
const creating = (screenType: string, total: number, rows: readonly (readonly [...Shown, Place])[]) =>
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

const order = creating(names.CREATE_ORDER, 14, [
  [names.CREATE_ORDER_PROPERTY_ADDRESS, steps.PropertyAddress, { step: 1, hideBackButton: true }],
  [names.CREATE_ORDER_INSPECTION_TYPE, steps.InspectionType, { step: 2 }],
  [names.CREATE_ORDER_PROPERTY_INFO, steps.PropertyInfoStep, { step: 3 }],
  [names.CREATE_ORDER_INSPECTION_INSPECTOR, steps.InspectionInspector, { step: 4 }],
  [names.CREATE_ORDER_FOUNDATION_TYPE, steps.FoundationType, { step: 5 }],
  [names.CREATE_ORDER_PROPERTY_ACCESS, steps.PropertyAccess, { step: 6 }],
  [names.CREATE_ORDER_APPOINTMENT_TYPE, steps.AppointmentType, { step: 8 }],
  [names.CREATE_ORDER_CLIENT_INFO, steps.ClientInfo, { step: 13 }],
  [names.CREATE_ORDER_AGENT_INFO, steps.AgentInfo, { step: 13 }],

  [names.CREATE_ORDER_BOOKING_DURATION, steps.BookingDuration, { step: 9 }],
  [names.CREATE_ORDER_BOOK_INSPECTION_TIME, steps.BookInspectionTime, { step: 10 }],

  [names.CREATE_ORDER_PACKAGES_AND_SERVICES, steps.PackagesAndServices, { step: 7 }],
  [names.CREATE_PAC_COMPANY, steps.PACCompany, { step: 11 }],
  [names.CREATE_FEE, steps.Fee, { step: 14 }],
  [names.CREATE_ORDER_APPOINTMENT_DETAIL, AppointmentDetail, { hideBackButton: true }],

  [names.CREATE_RADON_DROP_OFF_SELECT_USER, 'Who drops off', { step: 10 }],
  [names.CREATE_RADON_DROP_OFF, 'Radon drop-off', { step: 10 }],
  [names.CREATE_RADON_DROP_PICK_UP_SELECT_USER, 'Who picks up', { step: 10 }],
  [names.CREATE_RADON_DROP_PICK_UP, 'Radon pick-up', { step: 10 }],
  [names.CREATE_RADON_OTHER_RADON_INFO, 'Radon contact and equipment', { step: 10 }],
]);

const ancillary = creating(names.CREATE_ANCILLARY, 5, [
  [names.SELECT_ANCILLARY_SERVICE, 'New ancillary service', { step: 1, hideBackButton: true }],
  [names.ATTACH_TO_ORDER, 'Attach to order', { step: 2 }],
  [names.SELECT_ANCILLARY_INSPECTOR, 'Ancillary inspector', { step: 3 }],
  [names.SELECT_ANCILLARY_DATE_TIME, 'Ancillary date and time', { step: 3 }],
  [names.ANCILLARY_FEES, 'Ancillary fees', { step: 4 }],
  [names.ANCILLARY_SUMMARY, 'Ancillary summary', { step: 5, hideBackButton: true }],
]);

const otherEvent = creating(names.CREATE_OTHER_EVENT, 5, [
  [names.CREATE_OTHER_EVENT_DESCRIPTION, 'New event', { step: 1, hideBackButton: true }],
  [names.CREATE_OTHER_EVENT_SCHEDULES, 'Event date and time', { step: 2 }],
  [names.CREATE_OTHER_EVENT_RECURRENCE, 'Recurrence', { step: 3 }],
  [names.CREATE_OTHER_EVENT_RECURRENCE_END_DATE, 'Recurrence end date', { step: 4 }],
  [names.CREATE_OTHER_EVENT_SUMMARY, 'Event summary', { step: 5, hideBackButton: true }],
]);

/** Everything that is booked step by step. */
export const newAppointment: readonly Route[] = [
  row(
    [
      names.NEW_APPOINTMENT_OPTIONS,
      loadable(() => import('@/screens/NewAppointment/AppointmentOptions'), 'AppointmentOptions'),
    ],
    headers.emptyHeaderWithHardCloseOnlyOptionToPreviousScreen(),
  ),
  ...order,
  confirmation(
    names.CREATE_ORDER_BOOKING_CONFIRMATION,
    loadable(() => import('@/screens/NewAppointment/BookingConfirmation'), 'BookingConfirmation'),
  ),
  ...ancillary,
  confirmation(names.CREATE_ANCILLARY_SERVICE_CONFIRMATION, 'Service booked'),
  ...otherEvent,
  confirmation(names.CREATE_OTHER_EVENT_CONFIRMATION, 'Event booked'),
];

/** An edit that opens on its summary. The cross of a step leads back there; the summary's own asks first. */
const editing = (screenType: string, summary: Shown, rows: readonly Shown[]): Route[] => [
  row(summary, headers.editHeader({ screenType, hideBackButton: true })),
  ...rows.map((shown) =>
    row(
      shown,
      headers.editHeader({
        screenType,
        // The one step that is reached from another, the packages.
        hideBackButton: shown[0] !== names.EDIT_PAC_COMPANY,
        redirectToScreen: summary[0],
      }),
    ),
  ),
];

export const editInspection = editing(
  names.EDIT_INSPECTION,
  [names.EDIT_ORDER_APPOINTMENT_DETAIL, AppointmentDetail],
  [
    [names.EDIT_ORDER_PACKAGES_AND_SERVICES, steps.PackagesAndServices],
    [names.EDIT_PAC_COMPANY, steps.PACCompany],
    [names.EDIT_FEE, steps.Fee],

    [names.EDIT_ORDER_BOOKING_DURATION, steps.BookingDuration],
    [names.EDIT_ORDER_BOOK_INSPECTION_TIME, steps.BookInspectionTime],

    [names.EDIT_ORDER_INSPECTION_TYPE, steps.InspectionType],
    [names.EDIT_ORDER_PROPERTY_INFO, steps.PropertyInfoStep],
    [names.EDIT_ORDER_FOUNDATION_TYPE, steps.FoundationType],
    [names.EDIT_ORDER_PROPERTY_ADDRESS, steps.PropertyAddress],
    [names.EDIT_ORDER_PROPERTY_ACCESS, steps.PropertyAccess],
    [names.EDIT_ORDER_CUSTOMER_INFO, steps.CustomerInfo],
    [names.EDIT_ORDER_CLIENT_INFO, steps.ClientInfo],
    [names.EDIT_ORDER_AGENT_INFO, steps.AgentInfo],
  ],
);

export const editEvent = editing(
  names.EDIT_OTHER_EVENT,
  [names.EDIT_OTHER_EVENT_SUMMARY, 'Edit event'],
  [
    [names.EDIT_OTHER_EVENT_DESCRIPTION, 'Event description'],
    [names.EDIT_OTHER_EVENT_SCHEDULES, 'Event date and time'],
    [names.EDIT_OTHER_EVENT_RECURRENCE, 'Recurrence'],
    [names.EDIT_OTHER_EVENT_RECURRENCE_END_DATE, 'Recurrence end date'],
  ],
);

/** The edit of one radon visit. Every cross leads back to the visit's details. */
const editingRadon = (screenType: string, title: string, visit: readonly Shown[]): Route[] =>
  (
    [
      [names.ANCILLARY_SUMMARY, title],
      ...visit,
      [names.EDIT_RADON_OTHER_RADON_INFO, 'Radon contact and equipment'],
      [names.EDIT_FEE, steps.Fee],
    ] satisfies Shown[]
  ).map((shown) => row(shown, headers.editHeader({ screenType, redirectToScreen: names.RADON_DETAILS })));

export const editRadonDropOff = editingRadon(names.EDIT_RADON_DROP_OFF, 'Edit radon drop-off', [
  [names.EDIT_RADON_DROP_OFF_SELECT_USER, 'Who drops off'],
  [names.EDIT_RADON_DROP_OFF_SCREEN, 'Radon drop-off'],
]);

export const editRadonPickUp = editingRadon(names.EDIT_RADON_PICKUP, 'Edit radon pick-up', [
  [names.EDIT_RADON_PICK_UP_SELECT_USER, 'Who picks up'],
  [names.EDIT_RADON_PICKUP_SCREEN, 'Radon pick-up'],
]);
