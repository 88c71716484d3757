import { useEffect, useRef } from 'react';
import { Platform } from 'react-native';
import type { InputHandle } from '@/components/inputs/QavInput';

/** In the browser a sheet that has just closed takes the focus back, and a text area starts with its caret in front. */
export function useFirstFocus(autoFocus: boolean) {
  const input = useRef<InputHandle>(null);
  useEffect(() => {
    if (Platform.OS !== 'web' || !autoFocus) return;
    const field = input.current as unknown as HTMLInputElement | null;
    if (field?.selectionEnd === 0) field.setSelectionRange(field.value.length, field.value.length);
    const timer = setTimeout(() => field?.focus());
    return () => clearTimeout(timer);
  }, [autoFocus]);
  return input;
}
