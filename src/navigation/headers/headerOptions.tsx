import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';
import type { ReactNode } from 'react';
import type { StatusBarStyle } from 'react-native';
import { SvgIcon } from '@/components/icons/SvgIcon';
import {
  AGENT_EDIT_SCREEN,
  CLIENT_EDIT_SCREEN,
  INSPECTION_DETAILS_SCREEN,
  REPORT_LIST_SCREEN,
} from '@/foundation/constants/routeNames';
import { askToLeave } from '@/navigation/leaving/askToLeave';
import { backToMenu, moveTo, type Navigation, startAfresh } from '@/navigation/moves';
import { siteColors } from '@/styles/appColors';
import { qavLogo } from '@/styles/qavLogo';
import { Back, BackArrow, Cross, LightBack, MenuButton, TextAction } from './headerControls';
import { OptionToTerminate, type OptionToTerminateProps } from './OptionToTerminate';
import { ProgressbarHeader, type ProgressbarHeaderProps } from './ProgressbarHeader';
import { ScreenHeader, type ScreenHeaderProps } from './ScreenHeader';

const header = (props: ScreenHeaderProps): NativeStackNavigationOptions => ({
  headerShown: true,
  header: () => <ScreenHeader {...props} />,
});

const to = (route: string) => (navigation: Navigation) => moveTo(navigation, route);

/** A move that first asks whether what was entered may be lost. */
const asking =
  (what: Parameters<typeof askToLeave>[0], move: (navigation: Navigation) => void) =>
  (navigation: Navigation) =>
    askToLeave(what, () => move(navigation));

// White with a title: settings, support, tools

export const darkContentScreenOptions = (title: string) =>
  header({ look: 'whiteBordered', title, left: <Back /> });

export const darkContentScreenOptionsWithNav = (title: string, right?: ReactNode) =>
  header({ look: 'whiteBordered', title, left: <Back move={backToMenu} />, right });

export const backToMenuDarkContentScreenOptions = (title: string) => darkContentScreenOptionsWithNav(title);

/** Back leads out of the flow, home. */
export const backToStackDarkContentScreenOptions = (title: string) =>
  header({ look: 'whiteBordered', title, left: <Back move={startAfresh} /> });

export const darkContentScreenOptionsWithExitFlowToNewStack = (title: string) =>
  header({
    look: 'whiteBordered',
    title,
    left: <Back />,
    right: <Cross move={asking('appointment', startAfresh)} />,
  });

export const darkContentScreenOptionsWithCloseOnlyNav = (title: string, route: string) =>
  header({ look: 'whiteBordered', title, right: <Cross move={to(route)} /> });

// Blue: home, details, figures

export const landingScreenOptions = () =>
  header({
    look: 'blue',
    left: <MenuButton />,
    title: <SvgIcon xml={qavLogo(siteColors.white)} width={47} height={24} />,
  });

interface LightContent {
  title: string;
  /** Where Back leads, unless to the screen before. */
  backScreen?: string;
  right?: ReactNode;
  barStyle?: StatusBarStyle;
}

export const lightContentScreenOptions = ({ title, backScreen, ...rest }: LightContent) =>
  header({
    look: 'blue',
    title,
    left: <LightBack move={backScreen ? to(backScreen) : undefined} />,
    ...rest,
  });

export const defaultHeaderScreenOptions = (title: string) =>
  header({ look: 'blueBordered', title, left: <Back color={siteColors.white} hasLabel={false} /> });

// Plain: persons, documents, steps

export const clientAgentDetailHeader = (isClient = false) =>
  header({
    look: 'white',
    left: <BackArrow />,
    right: <TextAction label="Edit" move={to(isClient ? CLIENT_EDIT_SCREEN : AGENT_EDIT_SCREEN)} />,
  });

export const editClientAgentHeader = () =>
  header({ look: 'white', right: <TextAction label="Cancel" move={(navigation) => navigation.goBack()} /> });

const discard = asking('changes', to(INSPECTION_DETAILS_SCREEN));

export const reportHeader = (screen: string, background?: string) =>
  header({
    look: 'white',
    background,
    ...(screen === REPORT_LIST_SCREEN
      ? { right: <Cross /> }
      : { left: <BackArrow />, right: <Cross move={discard} /> }),
  });

export const emailEventHeader = (cancelRoute?: string) =>
  header({
    look: 'white',
    background: siteColors.statusUnscheduledBackground,
    left: <BackArrow />,
    right: <Cross move={cancelRoute ? to(cancelRoute) : undefined} />,
  });

/** The page itself asks once something is entered. */
export const sendEmailTemplateHeader = () =>
  header({
    look: 'white',
    background: siteColors.lightGreyF7,
    right: <Cross move={to(INSPECTION_DETAILS_SCREEN)} />,
  });

export const emptyHeader = () => header({ look: 'white' });

export const emptyHeaderWithHardCloseOnlyOptionToPreviousScreen = () =>
  header({ look: 'white', right: <Cross /> });

export const emptyHeaderWithHardCloseOnlyOptionToPreviousScreenWithTitle = (title: string) =>
  header({ look: 'white', title, right: <Cross /> });

/** For the steps of a flow that creates something. A step without the back arrow can't be swiped back either. */
export const createHeader = (props: ProgressbarHeaderProps): NativeStackNavigationOptions => ({
  ...header({ look: 'white', children: <ProgressbarHeader {...props} /> }),
  gestureEnabled: !props.hideBackButton,
});

/** For the steps of a flow that changes something. The same holds for the back arrow. */
export const editHeader = (props: OptionToTerminateProps): NativeStackNavigationOptions => ({
  ...header({
    look: 'white',
    left: props.hideBackButton ? undefined : <BackArrow />,
    right: <OptionToTerminate {...props} />,
  }),
  gestureEnabled: !props.hideBackButton,
});
