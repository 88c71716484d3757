import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';
import type { ComponentType } from 'react';
import * as names from '@/foundation/routeNames';
import { Landing } from '@/screens/Landing/Landing';
import { Launch } from '@/screens/Launch/Launch';
import { LogInStack } from '@/screens/LogIn/LogInStack';
import { SyncBlocker } from '@/screens/SyncBlocker/SyncBlocker';
import { LaunchStack } from './LaunchStack';

export interface Route {
  route: string;
  /** Its module is evaluated when the screen is first shown. */
  screen?: () => ComponentType;
  /** In place of a screen that is not there yet: its name. */
  coming?: string;
  options?: NativeStackNavigationOptions;
  /** The routes of a stack that the screen holds. */
  inside?: readonly string[];
}

/** For flows that open over the current screen. */
const verticalAnimation: NativeStackNavigationOptions = { animation: 'slide_from_bottom' };
const noWayBack: NativeStackNavigationOptions = { gestureEnabled: false };

/** The first of each list is where its root opens. */
export const signedInRoutes: readonly Route[] = [
  { route: names.LANDING, screen: () => Landing },
  { route: names.SYNC_BLOCKER, screen: () => SyncBlocker, options: noWayBack },
  { route: names.CREATE_AGENT, coming: 'New agent' },
  { route: names.CREATE_CLIENT, coming: 'New client' },
  { route: names.AGENT_VIEW_SCREEN, coming: 'Agent' },
  { route: names.CLIENT_VIEW_SCREEN, coming: 'Client' },
  { route: names.NEWS, coming: 'Product updates' },
  { route: names.NEW_INSPECTION_DETAILS, coming: 'Inspection' },
  { route: names.NEW_RADON_DETAILS, coming: 'Radon appointment' },
  { route: names.NEW_CALENDAR_EVENT_DETAIL, coming: 'Event' },
  { route: names.AGENT_SCREEN, coming: 'Agent' },
  { route: names.CLIENT_SCREEN, coming: 'Client' },
  { route: names.INSPECTION_DETAILS, coming: 'Inspection' },
  { route: names.CALENDAR_EVENT_DETAIL, coming: 'Event' },
  { route: names.ANCILLARY_SERVICE_DETAIL, coming: 'Ancillary service' },
  { route: names.RADON_DETAILS, coming: 'Radon appointment' },
  {
    route: names.SEND_SAMPLE_REPORT_FLOW,
    coming: 'Send a sample report',
    options: verticalAnimation,
  },
  { route: names.NEW_APPOINTMENT, coming: 'New appointment', options: verticalAnimation },
  { route: names.NEW_INSPECTION, coming: 'New inspection', options: verticalAnimation },
  {
    route: names.NEW_ANCILLARY_SERVICES,
    coming: 'New ancillary service',
    options: verticalAnimation,
  },
  { route: names.NEW_OTHER_SERVICES, coming: 'New event', options: verticalAnimation },
  { route: names.EDIT_INSPECTION, coming: 'Edit inspection', options: verticalAnimation },
  { route: names.EDIT_RADON_DROP_OFF, coming: 'Edit radon drop-off', options: verticalAnimation },
  { route: names.EDIT_RADON_PICKUP, coming: 'Edit radon pick-up', options: verticalAnimation },
  { route: names.EDIT_EVENT, coming: 'Edit event', options: verticalAnimation },
  { route: names.TIME_CLOCK, coming: 'Time clock', options: verticalAnimation },
  { route: names.REPORT_WRITER, coming: 'Report writer', options: noWayBack },
  { route: names.FULL_MATRIX_SCREEN, coming: 'Company figures' },
  { route: names.LIST_OF_APPOINTMENTS_SCREEN, coming: 'Appointments' },
];

export const logInRoutes: readonly Route[] = [
  { route: names.LOG_IN, screen: () => LogInStack },
  { route: names.FIND_MY_QAV, screen: () => Launch },
  { route: names.NEWS, coming: 'Product updates' },
];

export const launchRoutes: readonly Route[] = [
  { route: names.LAUNCH, screen: () => LaunchStack, inside: [names.LAUNCH_SCREEN, names.LOG_IN] },
  { route: names.NEWS, coming: 'Product updates' },
];
