import { Platform } from 'react-native';

// a browser that is still loading the font would else fall back to its book face
const family = (name: string) => (Platform.OS === 'web' ? `${name}, sans-serif` : name);

export const fontNames = {
  regular: family('SourceSansPro-Regular'),
  semiBold: family('SourceSansPro-SemiBold'),
  bold: family('SourceSansPro-Bold'),
  italic: family('SourceSansPro-Italic'),
  black: family('SourceSansPro-Black'),
} as const;
