import { createElement } from 'react';
import { loadable } from '@/components/display/loadable';
import * as names from '@/foundation/constants/routeNames';
import * as headers from '@/navigation/headers/headerOptions';
import { Landing } from '@/screens/Landing/Landing';
import { HeaderRightButton } from '@/screens/RealEstateDashboard/HeaderRightButton';
import type { IconName } from '@/styles/glyphs';
import { inspectionDetails, newInspectionDetails } from './detailRoutes';
import type { Route } from './RouteStack';

interface Tab extends Route {
  label: string;
  icon: IconName;
  iconSize: number;
}

/** The tabs at the lower edge. The first is the Home tab. */
export const tabs: readonly Tab[] = [
  {
    route: names.LANDING,
    label: 'Home',
    icon: 'MaterialCommunityIcons/home-variant',
    iconSize: 30,
    stack: [
      { route: names.OVERVIEW, screen: Landing, header: headers.landingScreenOptions() },
      inspectionDetails,
    ],
  },
  {
    route: names.INSPECTION,
    label: 'Inspections',
    icon: 'Fontisto/file-1',
    iconSize: 24,
    stack: [
      {
        route: names.INSPECTION,
        screen: loadable(() => import('@/screens/Search/InspectionSearch/Inspection'), 'Inspection'),
      },
      inspectionDetails,
    ],
  },
  {
    route: names.PEOPLE,
    label: 'People',
    icon: 'MaterialCommunityIcons/account-circle-outline',
    iconSize: 28,
    stack: [{ route: names.PEOPLE, screen: loadable(() => import('@/screens/People/Tab/People'), 'People') }],
  },
  {
    route: names.CALENDAR,
    label: 'Calendar',
    icon: 'MaterialCommunityIcons/calendar-month-outline',
    iconSize: 30,
    stack: [
      {
        route: names.APPOINTMENTS_OVERVIEW,
        screen: loadable(() => import('@/screens/Calendar/Calendar'), 'Calendar'),
      },
      inspectionDetails,
      newInspectionDetails,
    ],
  },
];

export const sampleReport: readonly Route[] = [
  {
    route: names.SEND_SAMPLE_REPORT_TEMPLATE,
    screen: loadable(() => import('@/screens/SampleReport/SendSampleReport'), 'SendSampleReport'),
    header: headers.backToStackDarkContentScreenOptions('Send Sample Report'),
  },
  {
    route: names.SEND_SAMPLE_REPORT_SEND_USER,
    screen: loadable(
      () => import('@/screens/SampleReport/SendSampleReportSelectUser'),
      'SendSampleReportSelectUser',
    ),
    header: headers.darkContentScreenOptionsWithExitFlowToNewStack('Send Sample Report'),
  },
  {
    route: names.SEND_SAMPLE_REPORT_CONFIRMATION,
    screen: loadable(
      () => import('@/screens/SampleReport/SendSampleReportConfirmation'),
      'SendSampleReportConfirmation',
    ),
    header: headers.emptyHeader(),
  },
];

const feedback: Route = {
  route: names.FEEDBACK,
  screen: loadable(() => import('@/screens/SideMenu/webPages'), 'Feedback'),
  header: headers.darkContentScreenOptions('Feedback'),
};

/** What the menu opens, beside the tabs. */
export const menuPages: readonly Route[] = [
  {
    route: names.SETTINGS,
    stack: [
      {
        route: names.SETTINGS,
        screen: loadable(() => import('@/screens/SideMenu/Settings'), 'Settings'),
        header: headers.backToMenuDarkContentScreenOptions('Settings'),
      },
      {
        route: names.ACCOUNT,
        screen: loadable(() => import('@/screens/SideMenu/Account'), 'Account'),
        header: headers.darkContentScreenOptions('Manage Account'),
      },
    ],
  },
  {
    route: names.SUPPORT,
    stack: [
      {
        route: names.SUPPORT,
        screen: loadable(() => import('@/screens/SideMenu/Support'), 'Support'),
        header: headers.backToMenuDarkContentScreenOptions('Help & Support'),
      },
      {
        route: names.PRIVACY,
        screen: loadable(() => import('@/screens/SideMenu/webPages'), 'Privacy'),
        header: headers.darkContentScreenOptions('Privacy'),
      },
      {
        route: names.FAQS,
        screen: loadable(() => import('@/screens/SideMenu/webPages'), 'FAQs'),
        header: headers.darkContentScreenOptions('FAQs'),
      },
      {
        route: names.TERMS,
        screen: loadable(() => import('@/screens/SideMenu/webPages'), 'TermsAndConditions'),
        header: headers.darkContentScreenOptions('Terms'),
      },
      feedback,
    ],
  },
  {
    route: names.REAL_ESTATE_DASHBOARD,
    stack: [
      {
        route: names.REAL_ESTATE_DASHBOARD_AGENT_LIST,
        screen: loadable(
          () => import('@/screens/RealEstateDashboard/ShareREDWithExistingAgents'),
          'ShareREDWithExistingAgents',
        ),
        header: headers.darkContentScreenOptionsWithNav(
          'Real Estate Dashboard',
          createElement(HeaderRightButton),
        ),
      },
      {
        route: names.REAL_ESTATE_DASHBOARD_NEW_AGENT,
        screen: loadable(
          () => import('@/screens/RealEstateDashboard/ShareREDWithNewAgent'),
          'ShareREDWithNewAgent',
        ),
        header: headers.darkContentScreenOptionsWithCloseOnlyNav(
          'Share Dashboard With New Agent',
          names.REAL_ESTATE_DASHBOARD_AGENT_LIST,
        ),
      },
    ],
  },
  { route: names.SEND_SAMPLE_REPORT_FLOW, stack: sampleReport },
  { route: names.FEEDBACK, stack: [feedback] },
];
