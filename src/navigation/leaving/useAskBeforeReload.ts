import { useNavigation } from '@react-navigation/native';
import { useEffect } from 'react';
import { device } from '@/platform/device';

/** For a flow whose input is only in memory: while it is in view, the browser asks before it reloads the page. */
export function useAskBeforeReload(): void {
  const navigation = useNavigation();
  useEffect(() => device.onUnload(() => navigation.isFocused()), [navigation]);
}
