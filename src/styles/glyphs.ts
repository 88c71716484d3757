import Ionicons from '@expo/vector-icons/Ionicons';
import MaterialCommunityIcons from '@expo/vector-icons/MaterialCommunityIcons';
import MaterialIcons from '@expo/vector-icons/MaterialIcons';

/** The three icon fonts that the app ships. */
export const glyphSets = { MaterialIcons, MaterialCommunityIcons, Ionicons };

type Sets = typeof glyphSets;
type Shipped = {
  [S in keyof Sets]: `${S}/${Extract<keyof Sets[S]['glyphMap'], string>}`;
}[keyof Sets];

/** Icons known by the name they have in a font that is not shipped. */
export const equalGlyphs = {
  'AntDesign/arrowleft': 'MaterialIcons/arrow-back',
  'AntDesign/close': 'MaterialIcons/close',
  'Entypo/circle-with-plus': 'MaterialIcons/add-circle',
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
  const { glyphMap } = glyphSets[set] as { glyphMap: Record<string, number | string> };
  return {
    fontFamily: glyphSets[set].getFontFamily(),
    character: String.fromCodePoint(Number(glyphMap[glyph])),
  };
};
