import type { ParamListBase } from '@react-navigation/native';
import type { NativeStackNavigationProp } from '@react-navigation/native-stack';

type Navigation = Pick<NativeStackNavigationProp<ParamListBase>, 'navigate'>;

/** `moveTo` for a page outside the home screens, also from where only `navigate` is at hand. */
export const showRoute = (navigation: Navigation, route: string, params?: object): void =>
  navigation.navigate(route, params, { pop: true });
