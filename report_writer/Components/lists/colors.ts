import { Theme } from '../../Assets/theme';

function channelsOf(color: string): [number, number, number] {
  const number = Number.parseInt(/^[\da-f]+/i.exec(color.replace('#', ''))?.[0] ?? '0', 16);
  return [number >> 16, (number >> 8) & 255, number & 255];
}

/** Reads the digits as one number: "#abc" is not taken for "#aabbcc". */
export function darkenHexColor(color: string, percent: number): string {
  const amount = Math.round(2.55 * percent);
  const darker = channelsOf(color).map((channel) => Math.max(0, Math.min(255, channel - amount)));
  return `#${darker.map((channel) => channel.toString(16).padStart(2, '0')).join('')}`;
}

/** White or black, whichever can be read on `color`. */
export function inkOn(color: string): string {
  const [red, green, blue] = channelsOf(color.replace(/^#(\w)(\w)(\w)$/, '#$1$1$2$2$3$3'));
  return 0.299 * red + 0.587 * green + 0.114 * blue > 170 ? Theme.BLACK : Theme.White;
}
