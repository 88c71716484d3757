import { useNavigation } from '@react-navigation/native';
import { useEffect } from 'react';
import { device } from '@/platform/device';

/**
 * For a first screen: nothing lies behind it that the back button could lead to. Its route turns the iPhone's swipe
 * off. A listener could not: the page is gone before the app hears of the swipe.
 * With "stack" the back button is also idle on the screens that follow in its stack.
 */
export function useNoWayBack(within: 'screen' | 'stack' = 'screen'): void {
  const navigation = useNavigation();
  useEffect(() => {
    const page = (within === 'stack' && navigation.getParent()) || navigation;
    return device.onBack(() => page.isFocused());
  }, [navigation, within]);
}
