import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useState } from 'react';
import type { UnknownAction } from 'redux';
import { useAppDispatch } from '@/store/selectors';

/**
 * The record with which a detail screen was opened. The screens of all orders, or of all events, share one place in
 * the store and several stay mounted: each shows its own record, and puts it back there when it comes into view.
 */
export function useOwnRecord<Item extends { id: string }>(
  held: Item | null | undefined,
  uuid: string | undefined,
  putBack: (record: Item) => UnknownAction,
): Item | undefined {
  const dispatch = useAppDispatch();
  const isFocused = useIsFocused();
  const [kept, setKept] = useState<Item>();
  const isHeld = held?.id === uuid;
  if (held && isHeld && held !== kept) setKept(held);
  const own = [held, kept].find((record) => record?.id === uuid) ?? undefined;

  const hold = useEffectEvent(() => {
    if (own && !isHeld) dispatch(putBack(own));
  });
  useEffect(() => {
    if (isFocused) hold();
  }, [isFocused]);
  return own;
}
