import { useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';
import { device } from '@/platform/device';
import type { Navigation } from '../moves';

/**
 * For a page whose input is only in memory. `leave` is what its cross does. On the first page of a flow Back would end
 * the flow, so it does the same; on the later ones it leads to the page before, unless the cross is the only way out.
 * On an iPhone the route can't be swiped away. The browser also asks before it reloads the page.
 */
export function useWayOut(leave: () => void, isOnlyWay = false): void {
  const navigation = useNavigation<Navigation>();
  const onBack = useEffectEvent(() => {
    if (!navigation.isFocused() || (!isOnlyWay && navigation.getState().index > 0)) return false;
    leave();
    return true;
  });
  useEffect(() => device.onWayBack(() => onBack()), []);
  useEffect(() => device.onUnload(() => navigation.isFocused()), [navigation]);
}
