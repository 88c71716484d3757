import dancingScript from '@expo-google-fonts/dancing-script/600SemiBold/DancingScript_600SemiBold.ttf';
import herrVonMuellerhoff from '@expo-google-fonts/herr-von-muellerhoff/400Regular/HerrVonMuellerhoff_400Regular.ttf';
import parisienne from '@expo-google-fonts/parisienne/400Regular/Parisienne_400Regular.ttf';
import reenieBeanie from '@expo-google-fonts/reenie-beanie/400Regular/ReenieBeanie_400Regular.ttf';
import sacramento from '@expo-google-fonts/sacramento/400Regular/Sacramento_400Regular.ttf';
import { useEffect, useState } from 'react';
import { fonts } from '@/platform/fonts';
import { Fonts } from './theme';

const SIGNATURE_FONTS = [
  { family: Fonts.SignFont0, file: sacramento },
  { family: Fonts.SignFont1, file: dancingScript },
  { family: Fonts.SignFont2, file: herrVonMuellerhoff },
  { family: Fonts.SignFont4, file: parisienne },
  // A similar font is used under this name.
  { family: Fonts.SignFont5, file: reenieBeanie },
];

let registered: Promise<void> | undefined;

function register(): Promise<void> {
  registered ??= fonts.register(SIGNATURE_FONTS).catch(() => {
    registered = undefined;
  });
  return registered;
}

/**
 * Registers the fonts of typed signatures. True once texts may name them; after a failure too, since they are
 * then drawn in the device's font.
 */
export function useSignatureFonts(): boolean {
  const [isReady, setReady] = useState(false);
  useEffect(() => void register().then(() => setReady(true)), []);
  return isReady;
}
