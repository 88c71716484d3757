import type { ReactNode } from 'react';
import { StatusBar, type StatusBarStyle } from 'react-native';

interface ScreenWithStatusBarProps {
  screen: ReactNode;
  barStyle: StatusBarStyle;
}

/**
 * The status bar is transparent: behind it is the header, or the screen when it has none. When a screen closes, the
 * style of the one below applies again.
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
