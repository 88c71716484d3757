// not the package's own components: those load their fonts themselves and hide the icon until then
import Ionicons from '@expo/vector-icons/build/vendor/react-native-vector-icons/glyphmaps/Ionicons.json';
import MaterialCommunityIcons from '@expo/vector-icons/build/vendor/react-native-vector-icons/glyphmaps/MaterialCommunityIcons.json';
import MaterialIcons from '@expo/vector-icons/build/vendor/react-native-vector-icons/glyphmaps/MaterialIcons.json';

/** The three icon fonts that the app ships, each under its own name. */
export const glyphSets = { MaterialIcons, MaterialCommunityIcons, Ionicons };

type Sets = typeof glyphSets;
type Shipped = { [S in keyof Sets]: `${S}/${Extract<keyof Sets[S], string>}` }[keyof Sets];

/** Icons known by the name they have in a font that is not shipped. */
export const equalGlyphs = {
  'AntDesign/arrowleft': 'MaterialIcons/arrow-back',
  'AntDesign/close': 'MaterialIcons/close',
  'Entypo/dot-single': 'MaterialCommunityIcons/circle-small',
  'Entypo/dots-three-vertical': 'MaterialIcons/more-vert',
  'EvilIcons/check': 'Ionicons/checkmark-outline',
  'EvilIcons/close-o': 'Ionicons/close-circle-outline',
  'EvilIcons/gear': 'Ionicons/settings-outline',
  'EvilIcons/question': 'Ionicons/help-circle-outline',
  'Feather/refresh-ccw': 'Ionicons/sync-outline',
  'Fontisto/file-1': 'MaterialCommunityIcons/file-document-outline',
  'SimpleLineIcons/notebook': 'MaterialCommunityIcons/notebook-outline',
} as const satisfies Record<string, Shipped>;

/** The font and the name in it: "MaterialIcons/search". */
export type IconName = Shipped | keyof typeof equalGlyphs;

/** The font and the character that draw an icon. */
export const findGlyph = (icon: IconName): { fontFamily: string; character: string } => {
  const name = icon in equalGlyphs ? equalGlyphs[icon as keyof typeof equalGlyphs] : icon;
  const [set, glyph] = name.split('/') as [keyof Sets, string];
  const code = (glyphSets[set] as Record<string, number>)[glyph]!;
  return { fontFamily: set, character: String.fromCodePoint(code) };
};
