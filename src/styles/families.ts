import type { ImageStyle, TextStyle } from 'react-native';
import { type SiteColor, siteColors } from './appColors';

/** Fits views, texts and pictures alike. */
export type ClassStyle = TextStyle & ImageStyle;

type Property = keyof ClassStyle & string;
type Family<Name extends string> = { readonly [K in Name]: ClassStyle };

const family = <Name extends string>(
  name: string,
  property: Property,
  entries: readonly (readonly [string, unknown])[],
) =>
  Object.fromEntries(
    entries.map(([suffix, value]) => [name + suffix, { [property]: value }]),
  ) as unknown as Family<Name>;

/** `marginTop12`: a top margin of 12 points. */
export const points = <P extends Property, V extends number, N extends string = P>(
  property: P,
  values: readonly V[],
  name: N = property as string as N,
) =>
  family<`${N}${V}`>(
    name,
    property,
    values.map((value) => [String(value), value]),
  );

/** `marginBottomN6`: a bottom margin of -6 points. */
export const minus = <V extends number, N extends string>(
  property: Property,
  values: readonly V[],
  name: N,
) =>
  family<`${N}${V}`>(
    name,
    property,
    values.map((value) => [String(value), -value]),
  );

/** `width50p`: half of the parent's width. */
export const percents = <P extends Property, V extends number, N extends string = P>(
  property: P,
  values: readonly V[],
  name: N = property as string as N,
) =>
  family<`${N}${V}p`>(
    name,
    property,
    values.map((value) => [`${value}p`, `${value}%`]),
  );

/** `justifyContentEnd`: the ending says which of the values is meant. */
export const words = <P extends Property, S extends string, N extends string = P>(
  property: P,
  values: Readonly<Record<S, ClassStyle[P]>>,
  name: N = property as string as N,
) => family<`${N}${S}`>(name, property, Object.entries(values));

/** `textColorDarkGrey`: the palette's `darkGrey`. */
export const palette = <C extends Capitalize<SiteColor>, N extends string>(
  property: Property,
  colors: readonly C[],
  name: N,
) =>
  family<`${N}${C}`>(
    name,
    property,
    colors.map((color) => [color, siteColors[(color.charAt(0).toLowerCase() + color.slice(1)) as SiteColor]]),
  );
