import { useRoute } from '@react-navigation/native';
import {
  createNativeStackNavigator,
  type NativeStackNavigationOptions,
} from '@react-navigation/native-stack';
import type { ComponentType, JSX } from 'react';
import { PageFrame } from '@/navigation/PageFrame';
import { StackParams } from '@/navigation/stackParams';

/** The parameters with which a stack was opened. Each route uses some of them. */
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
 * A row of the route tables: `routes` (over the home screens), `homeRoutes` (tabs and menu), `detailRoutes`
 * (appointments). `useStackParams` gives a screen the parameters of its stack.
 */
export interface Route {
  route: string;
  /** Made by `loadable`, but for launch, log-in and home. */
  screen?: ComponentType;
  /** The screens of a nested stack, instead of `screen`. */
  stack?: readonly Route[];
  /**
   * Made by a function of `headerOptions`. A screen without it draws its own header, or none, and must itself leave
   * room for the device's edges and the keyboard.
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

/** The screen or nested stack of a row, in any kind of navigator. */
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
