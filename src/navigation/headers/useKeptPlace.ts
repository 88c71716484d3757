import type { FlashListRef } from '@shopify/flash-list';
import { useEffect, useRef } from 'react';
import type { NativeScrollEvent, NativeSyntheticEvent } from 'react-native';
import { useIsShown } from './TopTabs';

/**
 * For a `FlashList` on a page that stays while another one covers it. In the browser the list then has no height, and
 * would start at its top again. `key` names what it lists: another one starts at the top.
 */
export function useKeptPlace<Item>(key: unknown) {
  const isShown = useIsShown();
  const ref = useRef<FlashListRef<Item>>(null);
  const place = useRef<{ offset: number; key?: unknown }>({ offset: 0 });
  const lost = useRef<typeof place.current>(undefined);
  useEffect(() => {
    if (isShown) lost.current = place.current;
  }, [isShown]);
  return {
    ref,
    onScroll({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) {
      const { contentOffset, contentSize, layoutMeasurement } = nativeEvent;
      // as long as the rows have not come back there is nothing to scroll
      if (contentSize.height <= layoutMeasurement.height) return;
      place.current = { offset: contentOffset.y, key };
      lost.current = undefined;
    },
    onCommitLayoutEffect() {
      const { offset = 0, key: of } = lost.current ?? {};
      if (offset > 0 && of === key) ref.current?.scrollToOffset({ offset, animated: false });
    },
  };
}
