import * as routes from '@/foundation/constants/routeNames';
import type { IconName } from '@/styles/glyphs';

export interface DrawerItem {
  label: string;
  icon: IconName;
  iconSize: number;
  route: string;
  /** Only for users who may see the company's agents and clients. */
  needsContacts?: boolean;
}

/** The menu in groups, with a line above each. */
export const drawerItems: readonly DrawerItem[][] = [
  [
    { label: 'Settings', icon: 'EvilIcons/gear', iconSize: 26, route: routes.SETTINGS },
    { label: 'Help & Support', icon: 'EvilIcons/question', iconSize: 26, route: routes.SUPPORT },
  ],
  [
    {
      label: 'Real Estate Dashboard',
      icon: 'SimpleLineIcons/notebook',
      iconSize: 26,
      route: routes.REAL_ESTATE_DASHBOARD,
      needsContacts: true,
    },
    {
      label: 'Send Sample Report',
      icon: 'Ionicons/paper-plane-outline',
      iconSize: 26,
      route: routes.SEND_SAMPLE_REPORT_FLOW,
    },
    { label: 'Time Tracker', icon: 'MaterialIcons/access-time', iconSize: 26, route: routes.TIME_CLOCK },
  ],
  [{ label: 'QAV Updates', icon: 'Ionicons/newspaper-outline', iconSize: 24, route: routes.NEWS }],
  [{ label: 'Submit Feedback', icon: 'MaterialIcons/feedback', iconSize: 24, route: routes.FEEDBACK }],
];
