import { expect, test } from 'vitest';
import { equalGlyphs, glyphSets } from './glyphs';

test('every icon that stands for another exists in its font', () => {
  const missing = Object.values(equalGlyphs).filter((name) => {
    const [set, glyph] = name.split('/') as [keyof typeof glyphSets, string];
    return !(glyph in glyphSets[set]);
  });
  expect(missing).toEqual([]);
});
