import { expect, test } from 'vitest';
import { classes } from './classes';

test('names that do not say their value keep the value that screens rely on', () => {
  expect(classes.left54).toEqual({ left: 60 });
  expect(classes.top2).toEqual({ top: 5 });
  expect(classes.marginLeft12).toEqual({ marginLeft: 13 });
  expect(classes.textBold400).toEqual({ fontWeight: '400' });
  expect(classes.textColorRed).toEqual({ color: '#BD0F1E' });
  expect(classes.textColorReD).toEqual({ color: '#982020' });
  expect(classes.borderColorDarkBlue).toEqual({ borderColor: '#0F75BC' });
});

test('every family builds its names and values', () => {
  expect(Object.keys(classes)).toHaveLength(657);
  expect(classes.marginBottomN6).toEqual({ marginBottom: -6 });
  expect(classes.horizontalPadding3p).toEqual({ paddingHorizontal: '3%' });
  expect(classes.backgroundQavBlue66).toEqual({ backgroundColor: '#0F75BC66' });
  expect(classes.textSize21).toEqual({ fontSize: 21 });
});
