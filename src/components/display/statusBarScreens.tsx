import type { ReactNode } from 'react';
import { StatusBar, type StatusBarStyle } from 'react-native';

interface ScreenWithStatusBarProps {
  screen: ReactNode;
  barStyle: StatusBarStyle;
}

/**
 * The bar is transparent: its ground is the header, or the screen where there is none.
 * A screen on top sets the bar its own way; when it goes away the one below has its bar back.
 */
const ScreenWithStatusBar = ({ screen, barStyle }: ScreenWithStatusBarProps) => (
  <>
    <StatusBar barStyle={barStyle} />
    {screen}
  </>
);

/** For screens that begin blue. */
export const lightContentStatusBarScreen = (screen: ReactNode) => (
  <ScreenWithStatusBar screen={screen} barStyle="light-content" />
);

/** For screens that begin white. */
export const darkContentStatusBarScreen = (screen: ReactNode) => (
  <ScreenWithStatusBar screen={screen} barStyle="dark-content" />
);

/** For screens that begin light grey. */
export const grayBackgroundStatusBarScreen = darkContentStatusBarScreen;
