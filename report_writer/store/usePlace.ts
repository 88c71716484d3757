/*
 * Records which place the inspector is looking at, each time its screen gets the focus or its
 * place changes while focused.
 */
import { useFocusEffect } from '@react-navigation/native';
import { useCallback } from 'react';
import type { Place } from '../document/find';
import { storeBasicPageDetails } from './actions';
import { useReportDispatch } from './hooks';

/** Writes the screen's place into `storeBasicPageDetailsRes` whenever the screen is focused. */
export function usePlace({ template, category, line }: Place): void {
  const dispatch = useReportDispatch();
  // Memoised because `useFocusEffect` runs again for a new function, which would otherwise mean a
  // dispatch on every render.
  useFocusEffect(
    useCallback(
      () => void dispatch(storeBasicPageDetails({ template, category, line })),
      [dispatch, template, category, line],
    ),
  );
}
