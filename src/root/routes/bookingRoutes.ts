import type { ComponentType } from 'react';
import { loadable } from '@/components/display/loadable';
import * as names from '@/foundation/constants/routeNames';
import * as headers from '@/navigation/headers/headerOptions';
import * as steps from '@/screens/OrderSteps/stepScreens';
import type { Route } from './RouteStack';
import * as services from './serviceScreens';

const AppointmentDetail = loadable(
  () => import('@/screens/NewAppointment/Summary/AppointmentDetail'),
  'AppointmentDetail',
);

type Shown = readonly [route: string, screen: ComponentType];

const row = ([route, screen]: Shown, header: Route['header']): Route => ({ route, screen, header });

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
  [names.CREATE_ORDER_CLIENT_INFO, steps.ClientInfo, { step: 13 }],
  [names.CREATE_ORDER_AGENT_INFO, steps.AgentInfo, { step: 13 }],

  [names.CREATE_ORDER_BOOKING_DURATION, steps.BookingDuration, { step: 9 }],
  [names.CREATE_ORDER_BOOK_INSPECTION_TIME, steps.BookInspectionTime, { step: 10 }],

  [names.CREATE_ORDER_PACKAGES_AND_SERVICES, steps.PackagesAndServices, { step: 7 }],
  [names.CREATE_PAC_COMPANY, steps.PACCompany, { step: 11 }],
  [names.CREATE_FEE, steps.Fee, { step: 14 }],
  [names.CREATE_ORDER_APPOINTMENT_DETAIL, AppointmentDetail, { hideBackButton: true }],
]);

/** The steps of radon, which two stacks hold with a progress of their own. */
const radon = (total: number, progress: readonly number[]) =>
  creating(names.CREATE_ORDER, total, [
    [names.CREATE_RADON_DROP_OFF_SELECT_USER, services.DropOffPerson, { step: progress[0] }],
    [names.CREATE_RADON_DROP_OFF, services.RadonDropOff, { step: progress[1] }],
    [names.CREATE_RADON_DROP_PICK_UP_SELECT_USER, services.PickUpPerson, { step: progress[2] }],
    [names.CREATE_RADON_DROP_PICK_UP, services.RadonPickUp, { step: progress[3] }],
    [names.CREATE_RADON_OTHER_RADON_INFO, services.RadonOtherInfo, { step: progress[4] }],
  ]);

const ancillary = (total: number, timeStep: number) => [
  ...creating(names.CREATE_ANCILLARY, total, [
    [names.SELECT_ANCILLARY_SERVICE, services.AncillaryServiceType, { step: 1, hideBackButton: true }],
    [names.ATTACH_TO_ORDER, services.AttachToOrder, { step: 2 }],
    [names.SELECT_ANCILLARY_INSPECTOR, services.AncillaryInspector, { step: 3 }],
    [names.SELECT_ANCILLARY_DATE_TIME, services.AncillaryBookTime, { step: timeStep }],
    [names.ANCILLARY_SUMMARY, services.AncillarySumary, { step: total, hideBackButton: true }],
  ]),
  confirmation(names.CREATE_ANCILLARY_SERVICE_CONFIRMATION, services.AncillaryConfirmation),
];

export const newAncillaryService: readonly Route[] = [
  ...ancillary(10, 4),
  ...radon(10, [3, 4, 5, 6, 6]),
  ...creating(names.CREATE_ORDER, 10, [
    [names.CREATE_PAC_COMPANY, steps.PACCompany, { step: 7 }],
    [names.CREATE_ORDER_CLIENT_INFO, steps.ClientInfo, { step: 7 }],
    [names.CREATE_ORDER_AGENT_INFO, steps.AgentInfo, { step: 8 }],
    [names.CREATE_FEE, steps.Fee, { step: 9 }],
  ]),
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
  ...order,
  confirmation(
    names.CREATE_ORDER_BOOKING_CONFIRMATION,
    loadable(() => import('@/screens/NewAppointment/BookingConfirmation'), 'BookingConfirmation'),
  ),
  ...radon(14, [10, 10, 10, 10, 10]),
  ...ancillary(5, 3),
  ...newOtherEvent,
];

/** An edit that opens on its summary. The cross of a step leads back there; the summary's own asks first. */
const editing = (screenType: string, summary: Shown, rows: readonly Shown[]): Route[] => [
  row(summary, headers.editHeader({ screenType, hideBackButton: true })),
  ...rows.map((shown) =>
    row(shown, headers.editHeader({ screenType, hideBackButton: true, redirectToScreen: summary[0] })),
  ),
];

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

/** The edit of one radon visit. Every cross leads back to the visit's details. */
const editingRadon = (screenType: string, visit: readonly Shown[]): Route[] =>
  (
    [
      [names.ANCILLARY_SUMMARY, services.AncillarySumary],
      ...visit,
      [names.EDIT_RADON_OTHER_RADON_INFO, services.RadonOtherInfo],
      [names.EDIT_FEE, steps.Fee],
    ] satisfies Shown[]
  ).map((shown) => row(shown, headers.editHeader({ screenType, redirectToScreen: names.RADON_DETAILS })));

export const editRadonDropOff = editingRadon(names.EDIT_RADON_DROP_OFF, [
  [names.EDIT_RADON_DROP_OFF_SELECT_USER, services.DropOffPerson],
  [names.EDIT_RADON_DROP_OFF_SCREEN, services.RadonDropOff],
]);

export const editRadonPickUp = editingRadon(names.EDIT_RADON_PICKUP, [
  [names.EDIT_RADON_PICK_UP_SELECT_USER, services.PickUpPerson],
  [names.EDIT_RADON_PICKUP_SCREEN, services.RadonPickUp],
]);
