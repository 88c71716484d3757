import {
  BottomTabBar,
  type BottomTabBarProps,
  type BottomTabNavigationOptions,
  createBottomTabNavigator,
} from '@react-navigation/bottom-tabs';
import { useNavigationState } from '@react-navigation/native';
import type { ComponentProps } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { InertView } from '@/components/display/InertView';
import { InsetsTaken } from '@/components/display/InsetsTaken';
import { Icon } from '@/components/icons/Icon';
import { useKeptClear } from '@/components/overlays/toastPosition';
import { CALENDAR, LANDING } from '@/foundation/constants/routeNames';
import { setData } from '@/foundation/storage/keyValueStorage';
import { MAP_OR_CAL_VIEW_TOGGLE } from '@/foundation/storage/storageKeys';
import { device } from '@/platform/device';
import { fetchHomeData } from '@/store/calendar/nextAppointment';
import { rebuildCalendar } from '@/store/calendar/rebuildCalendar';
import { useAppDispatch } from '@/store/selectors';
import type { AppDispatch } from '@/store/thunks';
import { siteColors } from '@/styles/appColors';
import { fontNames } from '@/styles/fontNames';
import { fontSize } from '@/styles/fontSize';
import { tabs } from './homeRoutes';
import { RouteContent } from './RouteStack';

const { Navigator, Screen } = createBottomTabNavigator();

/** Icon and label together. */
const ITEM_HEIGHT = 62;

const options = (bottomInset: number): BottomTabNavigationOptions => {
  const height = Math.max(device.isTablet() ? 100 : 90, ITEM_HEIGHT + bottomInset);
  return {
    headerShown: false,
    tabBarActiveTintColor: siteColors.blue500,
    tabBarInactiveTintColor: siteColors.mediumGrey,
    tabBarLabelPosition: 'below-icon',
    tabBarLabelStyle: { fontFamily: fontNames.regular, fontSize: fontSize.heading11 },
    tabBarStyle: { height },
    tabBarItemStyle: { paddingTop: Math.max(0, (height - bottomInset - ITEM_HEIGHT) / 2) },
  };
};

/** What a press on a tab does beside showing it. */
const onPress: Record<string, (dispatch: AppDispatch) => void> = {
  [LANDING]: (dispatch) => {
    void fetchHomeData(dispatch);
    dispatch(rebuildCalendar());
  },
  // The calendar opens as a timeline, also when the map was shown last.
  [CALENDAR]: () => setData(MAP_OR_CAL_VIEW_TOGGLE, 'cal'),
};

/** In the browser the pages of the other tabs stay behind the open one, where the Tab key would reach them. */
function TabPage(page: ComponentProps<typeof RouteContent>) {
  const isOpen = useNavigationState(({ routes, index }) => routes[index]?.name === page.route);
  return (
    <InertView isInert={!isOpen} style={{ flex: 1 }}>
      {/* The tab bar is between the page and the window's lower edge. */}
      <InsetsTaken edges={['bottom']}>
        <RouteContent {...page} />
      </InsetsTaken>
    </InertView>
  );
}

const TabBar = (props: BottomTabBarProps) => (
  <View ref={useKeptClear()} collapsable={false}>
    <BottomTabBar {...props} />
  </View>
);

export function BottomTabsStack() {
  const dispatch = useAppDispatch();
  const { bottom } = useSafeAreaInsets();
  return (
    <Navigator screenOptions={options(bottom)} tabBar={(props) => <TabBar {...props} />}>
      {tabs.map(({ label, icon, iconSize, ...page }) => (
        <Screen
          key={page.route}
          name={page.route}
          options={{
            title: label,
            tabBarIcon: ({ color }) => <Icon name={icon} size={iconSize} color={color} />,
          }}
          listeners={{ tabPress: () => onPress[page.route]?.(dispatch) }}
        >
          {() => <TabPage {...page} />}
        </Screen>
      ))}
    </Navigator>
  );
}
