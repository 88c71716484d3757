import { useState } from 'react';
import { device } from '@/platform/device';
import { notices } from '@/platform/notices';

/** The Keyboard tab's input. It lasts as long as the screen, also while another tab is open. */
export function useTypedName() {
  const [text, setText] = useState('');
  const [showsFonts, setShowsFonts] = useState(false);
  const [font, setFont] = useState<string>();
  const name = text.trim();
  const generate = () => {
    if (!name) return notices.toast('Please type your full name.', 'short');
    device.dismissKeyboard();
    setShowsFonts(true);
  };
  return {
    text,
    name,
    showsFonts,
    font,
    setFont,
    type(typed: string) {
      setText(typed);
      setShowsFonts(false);
    },
    generate,
    /** For "ACCEPT" while no style is to be seen as chosen. */
    askForStyle() {
      generate();
      if (name && !font) notices.toast('Please choose a signature style.', 'short');
    },
  };
}
