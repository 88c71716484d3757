import { useEffect, useState } from 'react';
import { device } from '@/platform/device';

/** The height of the keyboard on the screen, 0 while it is hidden. */
export function useKeyboardHeight(): number {
  const [height, setHeight] = useState(0);
  useEffect(() => device.onKeyboard(setHeight), []);
  return height;
}
