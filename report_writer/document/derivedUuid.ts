const SEEDS = [0x811c9dc5, 0x9e3779b9, 0x85ebca6b, 0xc2b2ae35];

function hash(text: string, seed: number): string {
  let value = seed;
  for (let index = 0; index < text.length; index++) {
    value = Math.imul(value ^ text.charCodeAt(index), 0x5bd1e995);
    value ^= value >>> 15;
  }
  return (value >>> 0).toString(16).padStart(8, '0');
}

/** The same UUID for the same text on every device. Stored reports rely on it: never change the hash. */
export const derivedUuid = (text: string): string =>
  SEEDS.map((seed) => hash(text, seed))
    .join('')
    .replace(/^(.{8})(.{4}).(.{3}).(.{3})/, '$1-$2-4$3-8$4-');
