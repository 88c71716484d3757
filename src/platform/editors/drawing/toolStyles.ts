export const RED = '#ff2a1f';
export const SANS_SERIF = "Helvetica, Arial, Verdana, 'Droid Sans', sans-serif";

const line = { strokeColor: RED, strokeWidth: '1%' };

/** The properties that each kind of shape has, with their defaults. Sizes are shares of the shorter side. */
const DEFAULTS = {
  arrow: { ...line, lineStart: '', lineEnd: 'arrow' },
  rectangle: { ...line, backgroundColor: '' },
  ellipse: { ...line, backgroundColor: '' },
  sharpie: line,
  text: {
    color: RED,
    fontSize: '10%',
    fontFamily: SANS_SERIF,
    fontWeight: 'normal',
    fontStyle: 'normal',
    lineHeight: '100%',
  },
  sticker: { color: RED },
  redact: {},
};

export type ShapeKind = keyof typeof DEFAULTS;
export type StyleProperty = { [Kind in ShapeKind]: keyof (typeof DEFAULTS)[Kind] }[ShapeKind];
export type Style = Partial<Record<StyleProperty, string>>;

/** The properties that the user has chosen, by tool. */
export type ChosenStyles = Partial<Record<string, Style>>;

/** The style chosen for a tool. Properties that are missing, empty or no text have their default. */
export function styleOf(kind: ShapeKind, chosen: ChosenStyles): Style {
  const entries = Object.entries(DEFAULTS[kind]).map(([property, otherwise]) => {
    const value = chosen[kind]?.[property as StyleProperty];
    return [property, typeof value === 'string' && value !== '' ? value : otherwise];
  });
  return Object.fromEntries(entries);
}

export const withChoice = (chosen: ChosenStyles, kind: ShapeKind, choice: Style): ChosenStyles => ({
  ...chosen,
  [kind]: { ...chosen[kind], ...choice },
});

/** The number in "1.5%". */
export const percentOf = (size: string | undefined): number => Number.parseFloat(size ?? '') || 1;
