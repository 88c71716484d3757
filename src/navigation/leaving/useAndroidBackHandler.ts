import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';
import { LANDING, LAUNCH } from '@/foundation/constants/routeNames';
import { device } from '@/platform/device';
import { useLoggedInUser } from '@/store/selectors';

const SECOND_PRESS_MS = 3000;

interface Options {
  /** Instead of closing the app. */
  onExit?: () => void;
  exitMessage?: string;
  onShowToast?: (message: string) => void;
}

/** The route in view of the outermost navigator. */
function rootRoute(navigation: NavigationProp<object>): string | undefined {
  const parent = navigation.getParent<NavigationProp<object>>();
  if (parent) return rootRoute(parent);
  const { routes, index } = navigation.getState();
  return routes[index]?.name;
}

/**
 * For the first screen of the app, whether somebody is signed in or not: the back button leaves the app at its
 * second press, the first one only says so. On top of other screens the button goes back as usual.
 */
export function useAndroidBackHandler(options: Options = {}): void {
  const navigation = useNavigation<NavigationProp<object>>();
  const { id: userId } = useLoggedInUser();
  const current = useEffectEvent(() => ({ options, userId }));

  useEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    const off = device.onBack(() => {
      const { options: now, userId: user } = current();
      const { onExit = device.exitApp, exitMessage = 'Press back again to exit', onShowToast } = now;
      if (!navigation.isFocused() || rootRoute(navigation) !== (user ? LANDING : LAUNCH)) return false;
      if (timer) {
        clearTimeout(timer);
        timer = undefined;
        onExit();
      } else {
        onShowToast?.(exitMessage);
        timer = setTimeout(() => {
          timer = undefined;
        }, SECOND_PRESS_MS);
      }
      return true;
    });
    return () => {
      off();
      clearTimeout(timer);
    };
  }, [navigation]);
}
