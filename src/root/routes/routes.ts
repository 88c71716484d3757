import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';
import { loadable } from '@/components/display/loadable';
import * as names from '@/foundation/constants/routeNames';
import {
  defaultHeaderScreenOptions,
  emptyHeaderWithHardCloseOnlyOptionToPreviousScreenWithTitle,
  lightContentScreenOptions,
} from '@/navigation/headers/headerOptions';
import { Launch } from '@/screens/Launch/Launch';
import { LogInStack } from '@/screens/LogIn/LogInStack';
import { SyncBlocker } from '@/screens/SyncBlocker/SyncBlocker';
import {
  editEvent,
  editRadonDropOff,
  editRadonPickUp,
  newAncillaryService,
  newAppointment,
  newOtherEvent,
} from './bookingRoutes';
import { DrawerNavigator } from './DrawerNavigator';
import { appointmentDetails, inspectionDetails } from './detailRoutes';
import { EditInspection } from './EditInspection';
import { sampleReport } from './homeRoutes';
import { LaunchStack } from './LaunchStack';
import { peopleRoutes } from './peopleRoutes';
import { ReportWriterRoute } from './ReportWriterRoute';
import type { Route } from './RouteStack';

const noWayBack: NativeStackNavigationOptions = { gestureEnabled: false };
/** Opens over the current screen. Its pages can be swiped back on an iPhone, but not the whole flow with its input. */
const flow: NativeStackNavigationOptions = { animation: 'slide_from_bottom', ...noWayBack };

const news: Route = {
  route: names.NEWS,
  stack: [
    {
      route: names.NEWS_SCREEN,
      screen: loadable(() => import('@/screens/News/NewsScreen'), 'NewsScreen'),
      header: lightContentScreenOptions({ title: 'QAV Updates' }),
    },
  ],
};

/** Each root opens on the first route of its list. */
export const signedInRoutes: readonly Route[] = [
  { route: names.LANDING, screen: DrawerNavigator },
  { route: names.SYNC_BLOCKER, screen: SyncBlocker, options: noWayBack },
  ...peopleRoutes,
  news,
  inspectionDetails,
  ...appointmentDetails,
  { route: names.SEND_SAMPLE_REPORT_FLOW, stack: sampleReport, options: flow },
  { route: names.NEW_APPOINTMENT, stack: newAppointment, options: flow },
  {
    route: names.NEW_INSPECTION,
    stack: [
      {
        route: names.NEW_INSPECTION_STACK,
        screen: loadable(() => import('@/screens/NewInspection/NewInspection'), 'NewInspection', {
          hasOwnHeader: true,
        }),
      },
    ],
    options: flow,
  },
  {
    route: names.NEW_ANCILLARY_SERVICES,
    stack: newAncillaryService,
    options: flow,
  },
  { route: names.NEW_OTHER_SERVICES, stack: newOtherEvent, options: flow },
  { route: names.EDIT_INSPECTION, screen: EditInspection, options: flow },
  { route: names.EDIT_RADON_DROP_OFF, stack: editRadonDropOff, options: flow },
  { route: names.EDIT_RADON_PICKUP, stack: editRadonPickUp, options: flow },
  { route: names.EDIT_EVENT, stack: editEvent, options: flow },
  {
    route: names.TIME_CLOCK,
    stack: [
      {
        route: names.TIME_CLOCK_OPTIONS,
        screen: loadable(() => import('@/screens/TimeClock/TimeClockOptions'), 'TimeClockOptions'),
        header: emptyHeaderWithHardCloseOnlyOptionToPreviousScreenWithTitle('Time Tracker'),
      },
    ],
    options: flow,
  },
  { route: names.REPORT_WRITER, screen: ReportWriterRoute, options: noWayBack },
  {
    route: names.FULL_MATRIX_SCREEN,
    stack: [
      {
        route: names.FULL_MATRIX_SCREEN,
        screen: loadable(() => import('@/screens/MyCompany/FullMetrics'), 'FullMetrics'),
        header: defaultHeaderScreenOptions('Metrics'),
      },
    ],
  },
  {
    route: names.LIST_OF_APPOINTMENTS_SCREEN,
    stack: [
      {
        route: names.LIST_OF_APPOINTMENTS_SCREEN,
        screen: loadable(
          () => import('@/screens/MyCompany/Appointments/ListOfAppointments'),
          'ListOfAppointments',
        ),
        header: defaultHeaderScreenOptions('Appointments'),
      },
    ],
  },
];

export const logInRoutes: readonly Route[] = [
  { route: names.LOG_IN, screen: LogInStack },
  { route: names.FIND_MY_QAV, screen: Launch, options: noWayBack },
  news,
];

export const launchRoutes: readonly Route[] = [{ route: names.LAUNCH, screen: LaunchStack }, news];
