import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useEffect, useRef } from 'react';
import { device } from '@/platform/device';

/** Saves when the screen is covered or closed, and when the app goes to the background. */
export function useSaveOnLeaving(save: () => unknown): void {
  const newest = useRef(save);
  useEffect(() => {
    newest.current = save;
  });
  useEffect(() => device.onActive((isActive) => isActive || newest.current()), []);
  useFocusEffect(useCallback(() => () => void newest.current(), []));
}
