import Ionicons from '@expo/vector-icons/build/vendor/react-native-vector-icons/Fonts/Ionicons.ttf';
import MaterialCommunityIcons from '@expo/vector-icons/build/vendor/react-native-vector-icons/Fonts/MaterialCommunityIcons.ttf';
import MaterialIcons from '@expo/vector-icons/build/vendor/react-native-vector-icons/Fonts/MaterialIcons.ttf';
import regular from '@expo-google-fonts/source-sans-pro/SourceSansPro_400Regular.ttf';
import italic from '@expo-google-fonts/source-sans-pro/SourceSansPro_400Regular_Italic.ttf';
import semiBold from '@expo-google-fonts/source-sans-pro/SourceSansPro_600SemiBold.ttf';
import bold from '@expo-google-fonts/source-sans-pro/SourceSansPro_700Bold.ttf';
import black from '@expo-google-fonts/source-sans-pro/SourceSansPro_900Black.ttf';
import { fonts } from '@/platform/fonts';
import type { FontFile } from '@/platform/fonts/types';

const textFonts: FontFile[] = [
  { family: 'SourceSansPro-Regular', file: regular, weights: [100, 599] },
  { family: 'SourceSansPro-Regular', file: semiBold, weights: [600, 699] },
  { family: 'SourceSansPro-Regular', file: bold, weights: [700, 900] },
  { family: 'SourceSansPro-SemiBold', file: semiBold, weights: [100, 699] },
  { family: 'SourceSansPro-SemiBold', file: bold, weights: [700, 900] },
  { family: 'SourceSansPro-Bold', file: bold },
  { family: 'SourceSansPro-Italic', file: italic },
  { family: 'SourceSansPro-Black', file: black },
];

const iconFonts = { Ionicons, MaterialCommunityIcons, MaterialIcons };

/** Called once when the app starts; nothing has to wait for it. */
export const registerFonts = (): Promise<void> =>
  fonts.register([
    ...textFonts,
    ...Object.entries(iconFonts).map(([family, file]) => ({ family, file, icons: true })),
  ]);
