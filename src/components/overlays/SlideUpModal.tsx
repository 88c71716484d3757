import { type ReactNode, useEffect, useRef, useState } from 'react';
import {
  Animated,
  Dimensions,
  PanResponder,
  Platform,
  Pressable,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native';
import { ClearOfEdges } from '@/components/display/ClearOfEdges';
import { useKeyboardHeight } from '@/components/hooks/useKeyboardHeight';
import { useLatest } from '@/components/hooks/useLatest';
import { siteColors } from '@/styles/appColors';
import { Overlay } from './Overlay';
import { useKeptClear } from './toastPosition';

interface SlideUpModalProps {
  visible: boolean;
  /** Called when the user closes the sheet. It must clear `visible`. */
  onDismiss: () => void;
  children?: ReactNode;
  /** The sheet's style. It is white by default. */
  backgroundCSS?: StyleProp<ViewStyle>;
  /** Lets the sheet be swiped down. */
  panEnable?: boolean;
  /** What screen readers call the sheet. */
  'aria-label'?: string;
}

/** In points per millisecond. */
const flick = 2;

function useSlide(onDismiss: () => void) {
  const [offset] = useState(() => new Animated.Value(Dimensions.get('screen').height));
  const isLeaving = useRef(false);
  const dismissed = useLatest(onDismiss);
  const move = (toValue: number, duration: number, then?: () => void) =>
    Animated.timing(offset, { toValue, duration, useNativeDriver: Platform.OS !== 'web' }).start(then);

  const rise = () => {
    if (!isLeaving.current) move(0, 300);
  };
  const leave = () => {
    if (isLeaving.current) return;
    isLeaving.current = true;
    move(Dimensions.get('screen').height, 500, () => {
      isLeaving.current = false;
      dismissed.current();
    });
  };
  /** A sheet that is sliding out calls `onDismiss` at its end. */
  const dismiss = () => {
    if (!isLeaving.current) onDismiss();
  };
  return { offset, rise, leave, dismiss };
}

/** A sheet that slides up from the bottom over a dimmed screen. */
export function SlideUpModal({
  visible,
  onDismiss,
  children,
  backgroundCSS,
  panEnable = true,
  ...names
}: SlideUpModalProps) {
  const keyboardHeight = useKeyboardHeight();
  const slide = useSlide(onDismiss);
  const latest = useLatest({ slide, panEnable });

  // At every render, so that a sheet that was dragged or has slid out returns to its place.
  useEffect(() => slide.rise());

  const [pan] = useState(() =>
    PanResponder.create({
      onStartShouldSetPanResponder: () => latest.current.panEnable,
      onPanResponderMove: (_, { dy }) => latest.current.slide.offset.setValue(dy),
      onPanResponderRelease: (_, { dy, vy }) =>
        dy > 0 && vy > flick ? latest.current.slide.leave() : latest.current.slide.rise(),
      onPanResponderTerminate: () => latest.current.slide.rise(),
    }),
  );

  return (
    <Overlay {...names} visible={visible} onBack={slide.leave}>
      <View style={[styles.backdrop, { marginBottom: keyboardHeight }]}>
        {/* before the area above it, so that the focus starts in the sheet */}
        <Animated.View
          ref={useKeptClear()}
          {...pan.panHandlers}
          style={[styles.sheet, { transform: [{ translateY: slide.offset }] }, backgroundCSS]}
        >
          <ClearOfEdges>{children}</ClearOfEdges>
        </Animated.View>
        <Pressable role="button" aria-label="Close" onPress={slide.dismiss} style={styles.above} />
      </View>
    </Overlay>
  );
}

const styles = StyleSheet.create({
  backdrop: { flex: 1, flexDirection: 'column-reverse', backgroundColor: 'rgba(37,37,37,0.6)' },
  above: { flex: 1 },
  // `userSelect`: dragging the sheet with a mouse must not select text, except in a selectable one.
  sheet: {
    paddingTop: 12,
    borderTopLeftRadius: 18,
    borderTopRightRadius: 18,
    backgroundColor: siteColors.white,
    userSelect: 'none',
  },
});
