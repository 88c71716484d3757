import dancingScript from '@expo-google-fonts/dancing-script/600SemiBold/DancingScript_600SemiBold.ttf';
import herrVonMuellerhoff from '@expo-google-fonts/herr-von-muellerhoff/400Regular/HerrVonMuellerhoff_400Regular.ttf';
import montserrat from '@expo-google-fonts/montserrat/400Regular/Montserrat_400Regular.ttf';
import montserratSemiBold from '@expo-google-fonts/montserrat/600SemiBold/Montserrat_600SemiBold.ttf';
import parisienne from '@expo-google-fonts/parisienne/400Regular/Parisienne_400Regular.ttf';
import reenieBeanie from '@expo-google-fonts/reenie-beanie/400Regular/ReenieBeanie_400Regular.ttf';
import sacramento from '@expo-google-fonts/sacramento/400Regular/Sacramento_400Regular.ttf';
import { useEffect, useState } from 'react';
import { fonts } from '@/platform/fonts';
import { Fonts } from './theme';

const FONT_SETS = {
  signature: [
    { family: Fonts.SignFont0, file: sacramento },
    { family: Fonts.SignFont1, file: dancingScript },
    { family: Fonts.SignFont2, file: herrVonMuellerhoff },
    { family: Fonts.SignFont4, file: parisienne },
    // A similar hand stands in under this name.
    { family: Fonts.SignFont5, file: reenieBeanie },
  ],
  editor: [
    { family: 'Montserrat-Regular', file: montserrat },
    { family: 'Montserrat-SemiBold', file: montserratSemiBold },
  ],
};

type FontSet = keyof typeof FONT_SETS;
const registered: Partial<Record<FontSet, Promise<void>>> = {};

/**
 * Registers fonts that only a few screens draw. True once texts may name them; after a failure too,
 * since they are then drawn in the device's font.
 */
export function useFonts(set: FontSet): boolean {
  const [isReady, setReady] = useState(false);
  useEffect(() => {
    registered[set] =
      registered[set] ??
      fonts.register(FONT_SETS[set]).catch(() => {
        delete registered[set];
      });
    void registered[set].then(() => setReady(true));
  }, [set]);
  return isReady;
}
