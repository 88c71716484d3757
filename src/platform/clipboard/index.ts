import { setStringAsync } from 'expo-clipboard';
import type { Clipboard } from './types';

export const clipboard: Clipboard = {
  async write(text) {
    if (!(await setStringAsync(text))) throw new Error('The clipboard took no text');
  },
};
