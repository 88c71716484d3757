import { siteColors } from './appColors';
import { fontNames } from './fontNames';

const PIN_COLORS = {
  blue: siteColors.blue500,
  green: siteColors.darkerGreen,
  yellow: siteColors.yellow700,
} as const;
const HIGHEST_NUMBER = 25;

const drawing = (width: number, height: number, shapes: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${shapes}</svg>`;

const pin = (color: string, number: number) =>
  drawing(
    32,
    42,
    `<path d="M16 1a15 15 0 0 1 15 15c0 9.5-9 17-15 25C10 33 1 25.5 1 16A15 15 0 0 1 16 1z" fill="${color}" stroke="${siteColors.white}" stroke-width="2"/>` +
      `<text x="16" y="21.5" fill="${siteColors.white}" font-family="${fontNames.bold}" font-size="16" font-weight="bold" text-anchor="middle">${number}</text>`,
  );

const defaultProfilePic = drawing(
  48,
  48,
  `<circle cx="24" cy="24" r="24" fill="${siteColors.mercuryGrey}"/>` +
    `<path d="M24 11a8 8 0 1 1 0 16 8 8 0 0 1 0-16zM9 40c1-7 7-11 15-11s14 4 15 11a22 22 0 0 1-30 0z" fill="${siteColors.mediumGrey}"/>`,
);

/**
 * The picture of a numbered map pin as an SVG document for `SvgIcon`: "blue7", or "blue7@2x", which is the
 * same drawing, sharp on every screen. "" where there is none.
 */
export function pinImage(key: string): string {
  if (key === 'defaultProfilePic') return defaultProfilePic;
  const [, color, digits] = /^(blue|green|yellow)([1-9]\d?)(?:@2x)?$/.exec(key) ?? [];
  const number = Number(digits);
  return number <= HIGHEST_NUMBER ? pin(PIN_COLORS[color as keyof typeof PIN_COLORS], number) : '';
}
