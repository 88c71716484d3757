import { useRoute } from '@react-navigation/native';
import {
  createNativeStackNavigator,
  type NativeStackNavigationOptions,
} from '@react-navigation/native-stack';
import type { ComponentType, JSX } from 'react';
import { PageFrame } from '@/navigation/PageFrame';
import { StackParams } from '@/navigation/stackParams';

/** What a stack was opened with; which of them are there depends on the route. */
export interface OpenedWith {
  orderUUID?: string;
  orderIntId?: number;
  /** UUID of the event; for a new inspection the integer id of the order. */
  orderId?: string | number;
  id?: string | number;
  intId?: number;
  isScheduled?: boolean;
  isFuture?: boolean;
  isKnownRadon?: boolean;
  backScreen?: string;
}

/**
 * A row of the tables: `routes` (on top of everything), `homeRoutes` (tabs and menu), `detailRoutes` (appointments).
 * `useStackParams` tells a screen what its stack was opened with.
 */
export interface Route {
  route: string;
  /** Made by `loadable`, but for launch, log-in and home. */
  screen?: ComponentType;
  /** In place of a screen: the screens of a stack of its own. */
  stack?: readonly Route[];
  /**
   * Made by a function of `headerOptions`. Without it the screen draws its own header, or none, and has to keep clear
   * of the device's edges and of the keyboard.
   */
  header?: NativeStackNavigationOptions | ((opened: OpenedWith) => NativeStackNavigationOptions);
  options?: NativeStackNavigationOptions;
}

const { Navigator, Screen } = createNativeStackNavigator();

// The navigator calls it as a plain function, so it holds no hook.
const framed = ({ children }: { children: JSX.Element }) => <PageFrame>{children}</PageFrame>;

const optionsOf = ({ header, options }: Route, opened: OpenedWith): NativeStackNavigationOptions => ({
  ...(typeof header === 'function' ? header(opened) : header),
  ...options,
});

/** A table of routes as a stack that opens on the first. */
export const RouteStack = ({ routes, opened = {} }: { routes: readonly Route[]; opened?: OpenedWith }) => (
  <Navigator screenOptions={{ headerShown: false }}>
    {routes.map((row) =>
      row.screen ? (
        <Screen
          key={row.route}
          name={row.route}
          component={row.screen}
          options={optionsOf(row, opened)}
          layout={row.header && framed}
        />
      ) : (
        <Screen key={row.route} name={row.route} options={optionsOf(row, opened)}>
          {() => <RouteContent {...row} />}
        </Screen>
      ),
    )}
  </Navigator>
);

/** What a row shows, in whatever navigator it stands. */
export function RouteContent({ screen: Content, stack }: Route) {
  const opened = useRoute().params as OpenedWith | undefined;
  if (stack)
    return (
      <StackParams value={opened}>
        <RouteStack routes={stack} opened={opened} />
      </StackParams>
    );
  return Content ? <Content /> : null;
}
