import { useNavigation } from '@react-navigation/native';
import { useEffect } from 'react';
import { device } from '@/platform/device';

/**
 * For a first screen: nothing lies behind it that the back button or a swipe could lead to.
 * With "stack" the back button is also idle on the screens that follow in its stack.
 */
export function useNoWayBack(within: 'screen' | 'stack' = 'screen'): void {
  const navigation = useNavigation();
  useEffect(() => {
    const place = (within === 'stack' && navigation.getParent()) || navigation;
    return device.onBack(() => place.isFocused());
  }, [navigation, within]);
  useEffect(
    () =>
      navigation.addListener('beforeRemove', (event) => {
        if (event.data.action.type === 'POP') event.preventDefault();
      }),
    [navigation],
  );
}
