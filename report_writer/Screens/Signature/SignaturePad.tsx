/*
 * Takes finger strokes on a surface and draws them on a sheet laid over it, which is rotated in a
 * tall window. Touch points are converted to the sheet's upright coordinates before they become
 * strokes, so drawing and capture need not know about the rotation. Finished strokes belong to the
 * parent and come back through `drawing`; the one under way lives in `useFinger` until it is
 * handed to `onDraw`. The parent saves by calling `capture` on the ref.
 */
import { type ComponentRef, memo, type Ref, useImperativeHandle, useMemo, useRef, useState } from 'react';
import { Platform, StyleSheet, useWindowDimensions, View, type ViewStyle } from 'react-native';
import Svg, { Path } from 'react-native-svg';
import { Icon } from '@/components/icons/Icon';
import { PlainText } from '@/components/text/PlainText';
import type { Size } from '@/platform/images/reduction';
import { signatureImage } from '@/platform/signatureImage';
import { Fonts, Theme } from '../../Assets/theme';
import type { SignatureValue } from '../../document/forms/signatures';
import { ClearButton } from './ClearButton';
import { SignaturePicture } from './SignaturePicture';
import { type Drawing, pathOf, type Stroke, strokesWithin, uprightPoint, uprightSize } from './strokes';
import { useFinger } from './useFinger';
import type { SignatureSource } from './useSigning';

const PEN_WIDTH = 3;

interface SignaturePadProps {
  drawing: Drawing | undefined;
  /**
   * Receives the whole drawing, earlier strokes included, not just the new one.
   */
  onDraw: (drawing: Drawing) => void;
  onClear: () => void;
  /** Shown in the pad's place. */
  stored?: SignatureValue;
  ref: Ref<SignatureSource>;
}

/** In a window that is higher than wide the pad lies turned, so that a signature has the long side. */
export function SignaturePad({ drawing, onDraw, onClear, stored, ref }: SignaturePadProps) {
  const window = useWindowDimensions();
  const isTurned = window.height > window.width;
  // Starts at 1 by 1 rather than zero, so there is a usable size before the first layout.
  const [pad, setPad] = useState<Size>({ width: 1, height: 1 });
  // The sheet is centred on the pad and then rotated about its middle. If a turned pad of 300 by
  // 500 has an upright size of 500 by 300, the sheet gets left -100 and top 100, and covers the
  // pad exactly once rotated.
  const size = useMemo(() => uprightSize(pad, isTurned), [pad, isTurned]);
  // A drawing carries the size it was made at, so it can be fitted when the pad changes. Memoising
  // keeps the same stroke objects while a new stroke grows, which lets the memoised `Line` skip
  // the finished ones.
  const strokes = useMemo(() => (drawing ? strokesWithin(drawing, size) : []), [drawing, size]);
  const { stroke, handlers } = useFinger(
    (point) => uprightPoint(point, pad, isTurned),
    (finished) => onDraw({ size, strokes: [...strokes, finished] }),
  );
  const ink = useRef<ComponentRef<typeof View>>(null);
  // Hands over the finished strokes both as the ink view and as paths. The ref sits on the ink
  // layer alone, so watermark and CLEAR button stay out of the picture.
  useImperativeHandle(ref, () => ({
    capture: () =>
      signatureImage.drawing({ view: ink, size, paths: strokes.map(pathOf), penWidth: PEN_WIDTH }),
  }));
  // The surface loses its touch handlers while a stored signature shows. One that arrives in
  // mid-stroke therefore has to wait, or the stroke could not be finished.
  const showsStored = stored && !stroke;

  return (
    <View style={styles.box}>
      <View
        role="img"
        aria-label={showsStored ? 'Signature' : 'Signature pad'}
        {...(!showsStored && handlers)}
        onLayout={({ nativeEvent: { layout } }) => {
          // In the browser a screen that is covered has no size.
          if (layout.width > 0 && layout.height > 0) setPad({ width: layout.width, height: layout.height });
        }}
        style={[styles.surface, noGestures]}
      />
      <View
        style={[
          styles.sheet,
          size,
          { left: (pad.width - size.width) / 2, top: (pad.height - size.height) / 2 },
          isTurned && styles.turned,
        ]}
      >
        <View aria-hidden style={styles.layer}>
          {showsStored ? <SignaturePicture signature={stored} /> : <Watermark />}
        </View>
        <View ref={ink} aria-hidden collapsable={false} style={styles.layer}>
          <Svg {...size}>
            {[...strokes, ...(stroke ? [stroke] : [])].map((each, index) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: strokes are only appended
              <Line key={index} stroke={each} />
            ))}
          </Svg>
        </View>
        <ClearButton onPress={onClear} customStyle={styles.clear} />
      </View>
    </View>
  );
}

/**
 * Without `fill="none"` a curved stroke would be filled in with black, the SVG default.
 */
const Line = memo(({ stroke }: { stroke: Stroke }) => (
  <Path
    d={pathOf(stroke)}
    fill="none"
    stroke="black"
    strokeWidth={PEN_WIDTH}
    strokeLinecap="round"
    strokeLinejoin="round"
  />
));

const Watermark = () => (
  <>
    <Icon name="MaterialIcons/arrow-upward" size={96} color={Theme.GREY_LIGHT} />
    <PlainText selectable={false} style={styles.thisWayUp}>
      This way up
    </PlainText>
    <View style={styles.signHere}>
      <Icon name="MaterialIcons/close" color={Theme.GREY} />
    </View>
  </>
);

/**
 * In the browser, `touchAction` stops a finger from scrolling the page instead of drawing, and
 * `userSelect` stops a drag from selecting text. The cast admits values that the native style type
 * lacks.
 */
const noGestures = (
  Platform.OS === 'web' ? { touchAction: 'none', userSelect: 'none', cursor: 'crosshair' } : {}
) as ViewStyle;

const styles = StyleSheet.create({
  box: {
    flex: 1,
    marginHorizontal: 15,
    overflow: 'hidden',
    borderWidth: 1,
    borderRadius: 4,
    borderColor: Theme.TextInputOutline_GREY,
  },
  surface: { flex: 1 },
  sheet: { position: 'absolute', pointerEvents: 'box-none' },
  turned: { transform: [{ rotate: '270deg' }] },
  layer: {
    position: 'absolute',
    width: '100%',
    height: '100%',
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
  clear: { margin: 10, backgroundColor: Theme.White },
  thisWayUp: { fontFamily: Fonts.SemiBold, fontSize: 24, color: Theme.LIGHT_GREY },
  signHere: {
    position: 'absolute',
    right: 24,
    bottom: '16%',
    left: 24,
    borderBottomWidth: 1,
    borderColor: Theme.GREY,
  },
});
