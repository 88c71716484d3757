import { pinImage } from './pinImage';

const HIGHEST_DRAWN = 25;

/** A pin with any number: beyond those that are drawn, the last one takes another number. */
export const pinPicture = (color: string, number: number): string =>
  pinImage(`${color}${Math.min(number, HIGHEST_DRAWN)}`).replace(`>${HIGHEST_DRAWN}<`, `>${number}<`);
