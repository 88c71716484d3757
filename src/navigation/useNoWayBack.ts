import { useNavigation } from '@react-navigation/native';
import { useEffect } from 'react';
import { device } from '@/platform/device';

/** For a first screen: nothing lies behind it that the back button or a swipe could lead to. */
export function useNoWayBack(): void {
  const navigation = useNavigation();
  useEffect(() => device.onBack(() => navigation.isFocused()), [navigation]);
  useEffect(
    () =>
      navigation.addListener('beforeRemove', (event) => {
        if (event.data.action.type === 'POP') event.preventDefault();
      }),
    [navigation],
  );
}
