import { useEffect, useState } from 'react';
import { device } from '@/platform/device';

/** How much of the window's height the keyboard covers, 0 while it is hidden. */
export function useKeyboardHeight(): number {
  const [height, setHeight] = useState(0);
  useEffect(() => device.onKeyboard(setHeight), []);
  return height;
}
