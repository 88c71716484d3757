import { use } from 'react';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

const NONE = { top: 0, right: 0, bottom: 0, left: 0 };

/** What the device keeps free at the window's edges; nothing where no provider stands above. */
export const useInsets = () => use(SafeAreaInsetsContext) ?? NONE;
