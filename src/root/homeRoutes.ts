import { createElement } from 'react';
import * as names from '@/foundation/constants/routeNames';
import * as headers from '@/navigation/headerOptions';
import { Calendar } from '@/screens/Calendar/Calendar';
import { Landing } from '@/screens/Landing/Landing';
import { HeaderRightButton } from '@/screens/RealEstateDashboard/HeaderRightButton';
import { ShareREDWithExistingAgents } from '@/screens/RealEstateDashboard/ShareREDWithExistingAgents';
import { ShareREDWithNewAgent } from '@/screens/RealEstateDashboard/ShareREDWithNewAgent';
import { SendSampleReport } from '@/screens/SampleReport/SendSampleReport';
import { SendSampleReportConfirmation } from '@/screens/SampleReport/SendSampleReportConfirmation';
import { SendSampleReportSelectUser } from '@/screens/SampleReport/SendSampleReportSelectUser';
import { Account } from '@/screens/SideMenu/Account';
import { Settings } from '@/screens/SideMenu/Settings';
import { Support } from '@/screens/SideMenu/Support';
import { FAQs, Feedback, Privacy, TermsAndConditions } from '@/screens/SideMenu/webPages';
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
      { route: names.OVERVIEW, screen: () => Landing, header: headers.landingScreenOptions() },
      inspectionDetails,
    ],
  },
  {
    route: names.INSPECTION,
    label: 'Inspections',
    icon: 'Fontisto/file-1',
    iconSize: 24,
    stack: [{ route: names.INSPECTION, coming: 'Inspections' }, inspectionDetails],
  },
  {
    route: names.PEOPLE,
    label: 'People',
    icon: 'MaterialCommunityIcons/account-circle-outline',
    iconSize: 28,
    stack: [{ route: names.PEOPLE, coming: 'People' }],
  },
  {
    route: names.CALENDAR,
    label: 'Calendar',
    icon: 'MaterialCommunityIcons/calendar-month-outline',
    iconSize: 30,
    stack: [
      { route: names.APPOINTMENTS_OVERVIEW, screen: () => Calendar },
      inspectionDetails,
      newInspectionDetails,
    ],
  },
];

export const sampleReport: readonly Route[] = [
  {
    route: names.SEND_SAMPLE_REPORT_TEMPLATE,
    screen: () => SendSampleReport,
    header: headers.backToStackDarkContentScreenOptions('Send Sample Report'),
  },
  {
    route: names.SEND_SAMPLE_REPORT_SEND_USER,
    screen: () => SendSampleReportSelectUser,
    header: headers.darkContentScreenOptionsWithExitFlowToNewStack('Send Sample Report'),
  },
  {
    route: names.SEND_SAMPLE_REPORT_CONFIRMATION,
    screen: () => SendSampleReportConfirmation,
    header: headers.emptyHeader(),
  },
];

const feedback: Route = {
  route: names.FEEDBACK,
  screen: () => Feedback,
  header: headers.darkContentScreenOptions('Feedback'),
};

/** What the menu opens, beside the tabs. */
export const menuPages: readonly Route[] = [
  {
    route: names.SETTINGS,
    stack: [
      {
        route: names.SETTINGS,
        screen: () => Settings,
        header: headers.backToMenuDarkContentScreenOptions('Settings'),
      },
      {
        route: names.ACCOUNT,
        screen: () => Account,
        header: headers.darkContentScreenOptions('Manage Account'),
      },
    ],
  },
  {
    route: names.SUPPORT,
    stack: [
      {
        route: names.SUPPORT,
        screen: () => Support,
        header: headers.backToMenuDarkContentScreenOptions('Help & Support'),
      },
      { route: names.PRIVACY, screen: () => Privacy, header: headers.darkContentScreenOptions('Privacy') },
      { route: names.FAQS, screen: () => FAQs, header: headers.darkContentScreenOptions('FAQs') },
      {
        route: names.TERMS,
        screen: () => TermsAndConditions,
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
        screen: () => ShareREDWithExistingAgents,
        header: headers.darkContentScreenOptionsWithNav(
          'Real Estate Dashboard',
          createElement(HeaderRightButton),
        ),
      },
      {
        route: names.REAL_ESTATE_DASHBOARD_NEW_AGENT,
        screen: () => ShareREDWithNewAgent,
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
