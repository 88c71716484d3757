import { StyleSheet } from 'react-native';
import { colorClasses } from './colorClasses';
import { compositeClasses } from './compositeClasses';
import { type ClassStyle, minus, percents, points, words } from './families';
import { fontNames } from './fontNames';

/** All corners, both as the overall radius and one by one. */
const corners = (radius: number): ClassStyle => ({
  borderRadius: radius,
  borderTopLeftRadius: radius,
  borderTopRightRadius: radius,
  borderBottomLeftRadius: radius,
  borderBottomRightRadius: radius,
});
const cornersTop = (radius: number): ClassStyle => ({
  borderTopLeftRadius: radius,
  borderTopRightRadius: radius,
});

const layout = {
  ...points('flex', [0, 1, 2, 3, 4, 5, 6, 7, 8, 10, 12, 14]),
  ...words('flexGrow', { 1: 1, '0point9': 0.9 }),
  ...points('flexShrink', [1]),
  ...points('gap', [8], 'flexGap'),
  flexWrap: { flexWrap: 'wrap' },
  ...words('flexDirection', {
    Row: 'row',
    RowReverse: 'row-reverse',
    Column: 'column',
    ColumnReverse: 'column-reverse',
  }),
  ...words('flexDirection', { Row: 'row', Column: 'column' }, 'alignChildIn'),
  ...words('justifyContent', {
    Start: 'flex-start',
    End: 'flex-end',
    Center: 'center',
    SpaceBetween: 'space-between',
    SpaceAround: 'space-around',
    SpaceEvenly: 'space-evenly',
  }),
  ...words('alignItems', { Start: 'flex-start', End: 'flex-end', Center: 'center' }),
  ...words('alignSelf', { Baseline: 'baseline', Center: 'center', End: 'flex-end', FlexStart: 'flex-start' }),

  ...points(
    'width',
    [3, 6, 9, 10, 12, 18, 25, 32, 38, 40, 45, 56, 64, 75, 85, 90, 100, 120, 140, 160, 175, 180, 250],
  ),
  ...percents('width', [10, 20, 30, 35, 37, 45, 48, 50, 55, 60, 65, 70, 80, 81, 85, 90, 95]),
  ...words('width', { widthFull: '100%', fullWidth: '100%' }, ''),
  ...points(
    'height',
    [
      0, 1, 2, 4, 6, 10, 12, 15, 16, 18, 26, 30, 32, 35, 40, 44, 50, 56, 60, 70, 80, 90, 100, 120, 150, 160,
      250, 300, 350, 400, 450, 550, 650,
    ],
  ),
  ...percents('height', [1, 20, 30, 40, 50, 60, 65, 75, 80, 90, 95, 100]),
  ...words('height', { fullHeight: '100%', heightOneThird: '33%', oneThirdView: '33.33%' }, ''),

  ...words('position', { Absolute: 'absolute', Relative: 'relative' }),
  ...points('left', [5, 10, 15, 40, 75]),
  left54: { left: 60 },
  ...minus('left', [5], 'leftMinus'),
  ...points('right', [0, 5, 10, 20]),
  ...points('top', [0, 10, 15, 20, 30]),
  top2: { top: 5 },
  ...minus('top', [6, 8, 12], 'topMinus'),
  ...percents('top', [20]),
  ...points('bottom', [0, 4, 10, 20, 60, 70, 80, 110, 140, 170]),
  ...points('zIndex', [10, 90, 100, 999]),
  ...words('display', { None: 'none', Flex: 'flex' }),
  ...words('overflow', { Hidden: 'hidden' }),
  ...words('opacity', { opacityNone: 0, opacity0_5: 0.5, visible: 1 }, ''),
} satisfies Record<string, ClassStyle>;

const spacing = {
  ...points('margin', [0, 10, 12, 16, 24, 40]),
  ...percents('margin', [4]),
  ...points('marginTop', [0, 3, 4, 5, 8, 10, 12, 16, 20, 24, 28, 30, 32, 40, 48, 76]),
  ...minus('marginTop', [12], 'marginTopN'),
  ...percents('marginTop', [2, 3, 5, 7, 10, 20, 40, 50]),
  ...points('marginBottom', [0, 1, 4, 5, 6, 8, 12, 16, 20, 24, 30, 32, 34, 40, 50, 65, 80, 100, 250]),
  ...minus('marginBottom', [6, 15, 20], 'marginBottomN'),
  ...percents('marginBottom', [3, 5, 10, 15, 20]),
  ...points('marginLeft', [0, 4, 5, 8, 10, 16, 20, 24, 30]),
  marginLeft12: { marginLeft: 13 },
  ...minus('marginLeft', [5, 9, 16], 'marginLeftMinus'),
  ...percents('marginLeft', [1, 2, 3, 5, 70]),
  ...points('marginRight', [0, 5, 8, 10, 12, 80]),
  ...percents('marginRight', [1, 3, 5, 10]),
  ...points('marginHorizontal', [0, 4, 8, 10, 12, 16, 30]),
  ...percents('marginHorizontal', [5], 'horizontalMargin'),
  ...points('marginVertical', [2, 4, 5, 8, 12, 16, 32, 90]),
  ...words(
    'margin',
    { noMargin: 0, defaultMargin: '5%', defaultSmallMargin: '2%', defaultLargeMargin: '10%' },
    '',
  ),
  ...words(
    'marginTop',
    { defaultMarginTop: '5%', defaultSmallMarginTop: '2%', defaultLargeMarginTop: '10%' },
    '',
  ),
  defaultMarginBottom: { marginBottom: '5%' },
  ...words('marginLeft', { defaultMarginLeft: '5%', defaultSmallMarginLeft: '2%' }, ''),
  defaultMarginRight: { marginRight: '5%' },

  ...points('padding', [0, 2, 3, 5, 6, 8, 10, 12, 15, 16, 18, 20, 24, 30]),
  ...percents('padding', [1, 2, 3, 4, 5, 6]),
  ...points('paddingTop', [0, 1, 2, 4, 5, 8, 10, 12, 13, 16, 20, 24, 30, 48, 56]),
  ...percents('paddingTop', [1, 2, 3, 4, 5, 10, 30, 38]),
  ...points('paddingBottom', [0, 3, 5, 8, 10, 13, 15, 16, 20, 24, 30, 40, 48, 210]),
  ...percents('paddingBottom', [3, 5, 9, 10, 15, 20, 30, 33]),
  ...points('paddingLeft', [0, 3, 5, 8, 10, 15, 16, 20, 25]),
  ...percents('paddingLeft', [2, 3, 4, 5, 10]),
  ...points('paddingRight', [0, 3, 4, 5, 10, 15, 20, 40]),
  ...percents('paddingRight', [2, 4, 5, 10]),
  ...points('paddingHorizontal', [0, 8, 12, 16, 20, 24]),
  paddingHorizontal5P: { paddingHorizontal: '5%' },
  ...points('paddingHorizontal', [3, 5, 8, 10, 12], 'horizontalPadding'),
  ...percents('paddingHorizontal', [3], 'horizontalPadding'),
  ...points('paddingVertical', [2, 4, 8, 10, 12, 15, 16, 20]),
  ...points('paddingVertical', [2, 5, 8, 12, 16, 24], 'verticalPadding'),
  ...percents('paddingVertical', [3], 'verticalPadding'),
  ...words('padding', { noPadding: 0, defaultPadding: '5%', defaultSmallPadding: '2%' }, ''),
  defaultHorizontalPadding: { paddingHorizontal: '5%' },
  defaultPaddingLeft: { paddingLeft: '5%' },
  defaultPaddingRight: { paddingRight: '5%' },
  defaultSmallPaddingTop: { paddingTop: '2%' },
  defaultSmallPaddingBottom: { paddingBottom: '2%' },
} satisfies Record<string, ClassStyle>;

const borders = {
  border: { borderWidth: 0.4 },
  ...points('borderWidth', [0, 1, 2]),
  ...points('borderTopWidth', [1]),
  ...points('borderBottomWidth', [0, 1]),
  ...points('borderRightWidth', [1]),
  ...words('borderStyle', { Dashed: 'dashed' }),
  ...points('borderRadius', [0, 2, 3, 4, 5, 8, 9, 10, 28, 35, 100]),
  ...points('borderTopLeftRadius', [9, 18]),
  ...points('borderTopRightRadius', [9, 18]),
  ...points('borderBottomLeftRadius', [9]),
  ...points('borderBottomRightRadius', [9]),
  roundedCornerTop4: cornersTop(4),
  roundedCornerTop20: cornersTop(20),
  roundedCornerLeft14: { borderTopLeftRadius: 14, borderBottomLeftRadius: 14 },
  roundedCornerRight10: { borderTopRightRadius: 10, borderBottomRightRadius: 10 },
  roundedCorner2: corners(2),
  roundedCorner3: corners(3),
  roundedCorner5: corners(5),
  roundedCorner8: corners(8),
  roundedCorner10: corners(10),
  roundedCornerVeryLarge: corners(100),
  ...points('shadowRadius', [0]),
  ...points('elevation', [0]),
} satisfies Record<string, ClassStyle>;

const text = {
  ...words(
    'fontWeight',
    {
      textRegular: 'normal',
      textBold: 'bold',
      fontBold: 'bold',
      textSemiBold: '600',
      textWeight600: '600',
      textWeight400: '400',
      textBold400: '400',
      textWeight700: '700',
    },
    '',
  ),
  ...words('fontStyle', { textItalic: 'italic', fontStyleItalic: 'italic' }, ''),
  textUnderline: { textDecorationLine: 'underline' },
  ...words('textDecorationLine', { Underline: 'underline', LineThrough: 'line-through' }, 'textDecoration'),
  ...words(
    'textTransform',
    { textTransformNone: 'none', textCapitalizeCase: 'capitalize', textUpperCase: 'uppercase' },
    '',
  ),
  ...words(
    'textAlign',
    { textLeft: 'left', centeredText: 'center', rightText: 'right', textJustify: 'justify' },
    '',
  ),
  ...words('textAlignVertical', { Top: 'top' }),
  ...points('fontSize', [44, 40, 36, 32, 28, 24, 21, 20, 18, 16, 15, 14, 12, 10], 'textSize'),
  ...points('fontSize', [55, 64]),
  ...words('fontFamily', {
    SansRegular: fontNames.regular,
    SansSemiBold: fontNames.semiBold,
    SansBold: fontNames.bold,
    SansRegularItalic: fontNames.italic,
  }),
  ...points('lineHeight', [0, 16, 20, 22, 24, 26, 32, 40, 72]),
  ...words('letterSpacing', { 0: 0, '03': 0.3, 1: 1 }),
} satisfies Record<string, ClassStyle>;

/**
 * The app's one style sheet. A name is the property and its value (`marginTop12`, `width50p`);
 * screens put lists of these on an element, where the later record wins.
 */
export const classes = StyleSheet.create({
  ...layout,
  ...spacing,
  ...borders,
  ...colorClasses,
  ...text,
  ...compositeClasses,
});
