import {
  createDrawerNavigator,
  type DrawerNavigationOptions,
  useDrawerStatus,
} from '@react-navigation/drawer';
import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { InertView } from '@/components/display/InertView';
import { BOTTOM_TABS } from '@/foundation/constants/routeNames';
import { CustomDrawerContent } from '@/screens/SideMenu/CustomDrawerContent';
import { siteColors } from '@/styles/appColors';
import { BottomTabsStack } from './BottomTabsStack';
import { menuPages } from './homeRoutes';
import { RouteContent } from './RouteStack';

const { Navigator, Screen } = createDrawerNavigator();

const options: DrawerNavigationOptions = {
  headerShown: false,
  drawerType: 'slide',
  drawerStyle: { width: '87%', backgroundColor: siteColors.white },
  overlayAccessibilityLabel: 'Close menu',
};

/** The home screens, with the menu at their side. */
export const DrawerNavigator = () => (
  <Navigator
    screenOptions={options}
    screenLayout={({ children }) => <BesideMenu>{children}</BesideMenu>}
    drawerContent={({ navigation }) => <CustomDrawerContent navigation={navigation as never} />}
  >
    <Screen name={BOTTOM_TABS} component={BottomTabsStack} />
    {menuPages.map((page) => (
      <Screen key={page.route} name={page.route}>
        {() => <RouteContent {...page} />}
      </Screen>
    ))}
  </Navigator>
);

/** While the menu is open, the keyboard and screen readers skip the page beside it. */
const BesideMenu = ({ children }: { children: ReactNode }) => (
  <InertView isInert={useDrawerStatus() === 'open'} style={styles.page}>
    {children}
  </InertView>
);

const styles = StyleSheet.create({ page: { flex: 1 } });
