import type { StatusBarStyle } from 'react-native';
import { loadable } from '@/components/display/loadable';
import * as names from '@/foundation/constants/routeNames';
import * as headers from '@/navigation/headers/headerOptions';
import { siteColors } from '@/styles/appColors';
import { HeaderMenu } from './HeaderMenu';
import type { OpenedWith, Route } from './RouteStack';

const CalendarEventDetail = loadable(
  () => import('@/screens/EventDetails/CalendarEventDetail'),
  'CalendarEventDetail',
);
const RadonDetails = loadable(() => import('@/screens/EventDetails/RadonDetails'), 'RadonDetails');
const InspectionDetails = loadable(
  () => import('@/screens/InspectionDetails/InspectionDetails'),
  'InspectionDetails',
);

interface Shown {
  uuid?: string;
  intId?: number;
  title: string;
}

const order = (uuid?: string, intId?: number): Shown => ({ uuid, intId, title: `Order ${intId ?? ''}` });
const event = ({ orderId, intId }: OpenedWith): Shown => ({
  uuid: orderId as string,
  intId,
  title: `Event ${intId ?? ''}`,
});

interface DetailHeader {
  /** The order or event, from what the route was opened with. */
  shows: (opened: OpenedWith) => Shown;
  /** The route that Back opens. Without it, Back returns to the previous screen. */
  back?: (opened: OpenedWith) => string | undefined;
  barStyle?: StatusBarStyle;
}

const detailHeader =
  (screenName: string, { shows, back, barStyle }: DetailHeader) =>
  (opened: OpenedWith) => {
    const { title, ...shown } = shows(opened);
    return headers.lightContentScreenOptions({
      title,
      backScreen: back?.(opened),
      barStyle,
      right: <HeaderMenu {...opened} {...shown} screenName={screenName} />,
    });
  };

const asGiven = ({ backScreen }: OpenedWith) => backScreen;
const toCalendar = () => names.CALENDAR;

/** No swipe back: it would close the details by accident while the user scrolls. */
const noSwipeBack = { gestureEnabled: false };

/** An order with its documents. It is part of several stacks, so that it opens over the user's current screen. */
export const inspectionDetails: Route = {
  route: names.INSPECTION_DETAILS,
  options: noSwipeBack,
  stack: [
    {
      route: names.INSPECTION_DETAILS_SCREEN,
      screen: InspectionDetails,
      header: detailHeader(names.INSPECTION_DETAILS, {
        shows: ({ orderUUID, orderIntId }) => order(orderUUID, orderIntId),
        back: asGiven,
      }),
    },
    {
      route: names.SIGNAGREEMENT,
      screen: loadable(() => import('@/screens/OrderDocuments/SignAgreement'), 'SignAgreement'),
      header: headers.darkContentScreenOptions('Sign Agreement'),
      // Newer iPhones take a stroke of the signature for the swipe.
      options: noSwipeBack,
    },
    {
      route: names.REPORT_LIST_SCREEN,
      screen: loadable(() => import('@/screens/OrderDocuments/ReportList'), 'ReportList'),
      header: headers.reportHeader(names.REPORT_LIST_SCREEN, siteColors.statusUnscheduledBackground),
    },
    {
      route: names.UPLOAD_REPORT_SCREEN,
      screen: loadable(() => import('@/screens/OrderDocuments/UploadReport'), 'UploadReport'),
      header: headers.reportHeader(names.UPLOAD_REPORT_SCREEN),
    },
    {
      route: names.EMAIL_EVENTS,
      screen: loadable(() => import('@/screens/OrderDocuments/EmailEvents'), 'EmailEvents'),
      header: headers.emailEventHeader(names.INSPECTION_DETAILS_SCREEN),
    },
    {
      route: names.SEND_EMAIL_TEMPLATE_SCREEN,
      screen: loadable(() => import('@/screens/OrderDocuments/SendEmailTemplate'), 'SendEmailTemplate'),
      header: headers.sendEmailTemplateHeader(),
    },
  ],
};

/** A stack of one screen. */
const detail = (route: string, screen: Omit<Route, 'header'>, header: DetailHeader): Route => ({
  route,
  options: noSwipeBack,
  stack: [{ ...screen, header: detailHeader(route, header) }],
});

export const newInspectionDetails = detail(
  names.NEW_INSPECTION_DETAILS,
  { route: names.NEW_INSPECTION_DETAILS_SCREEN, screen: InspectionDetails },
  { shows: ({ id, orderId }) => order(id as string, orderId as number), back: toCalendar },
);

export const appointmentDetails: readonly Route[] = [
  newInspectionDetails,
  detail(
    names.RADON_DETAILS,
    { route: names.RADON_DETAILS_SCREEN, screen: RadonDetails },
    { shows: event, back: asGiven },
  ),
  detail(
    names.NEW_RADON_DETAILS,
    { route: names.NEW_RADON_DETAILS_SCREEN, screen: RadonDetails },
    { shows: event, back: toCalendar },
  ),
  detail(
    names.CALENDAR_EVENT_DETAIL,
    { route: names.CALENDAR_EVENT_DETAIL_SCREEN, screen: CalendarEventDetail },
    { shows: event, barStyle: 'dark-content' },
  ),
  detail(
    names.NEW_CALENDAR_EVENT_DETAIL,
    { route: names.NEW_CALENDAR_EVENT_DETAIL_SCREEN, screen: CalendarEventDetail },
    { shows: event, back: toCalendar, barStyle: 'dark-content' },
  ),
  detail(
    names.ANCILLARY_SERVICE_DETAIL,
    {
      route: names.ANCILLARY_SERVICE_DETAIL,
      screen: loadable(
        () => import('@/screens/EventDetails/AncillaryServiceDetail'),
        'AncillaryServiceDetail',
      ),
    },
    { shows: event },
  ),
];
