import { useIsFocused } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import type { Message } from '@/store/records';
import { useAppDispatch, useLoaderState, useMessage } from '@/store/selectors';
import { setMessage } from '@/store/slices';

/**
 * What became of an operation that another screen has ended, for the screen to which the user returns, and how to
 * forget it. Several screens stay mounted: the one in view takes the message, also one left before it came into view.
 */
export function useArrivedMessage(references: readonly string[]): [Message | undefined, () => void] {
  const dispatch = useAppDispatch();
  const isFocused = useIsFocused();
  const isLoading = useLoaderState();
  const { reference = '', success = false, message } = useMessage();
  const [taken, setTaken] = useState<Message>();

  const isOurs = isFocused && !isLoading && references.includes(reference);
  useEffect(() => {
    if (!isOurs || !message) return;
    setTaken({ reference, success, message });
    dispatch(setMessage({}));
  }, [isOurs, reference, success, message, dispatch]);

  return [taken, () => setTaken(undefined)];
}
