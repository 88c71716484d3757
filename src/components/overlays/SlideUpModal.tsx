import { type ReactNode, useEffect, useRef } from 'react';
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
import { siteColors } from '@/styles/appColors';
import { Overlay } from './Overlay';
import { useKeptClear } from './toastPlace';

interface SlideUpModalProps {
  visible: boolean;
  /** The user wants the sheet gone; its owner then clears `visible`. */
  onDismiss: () => void;
  children?: ReactNode;
  /** Of the sheet; white without a colour. */
  backgroundCSS?: StyleProp<ViewStyle>;
  /** Lets the sheet be swiped down. */
  panEnable?: boolean;
  /** What screen readers call the sheet. */
  'aria-label'?: string;
}

/** In points per millisecond. */
const flick = 2;

function useSlide(onDismiss: () => void) {
  const offset = useRef(new Animated.Value(Dimensions.get('screen').height)).current;
  const isLeaving = useRef(false);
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
      onDismiss();
    });
  };
  /** A sheet on its way out has been dismissed already. */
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
  const latest = useRef({ onDismiss, panEnable });
  latest.current = { onDismiss, panEnable };
  const slide = useSlide(() => latest.current.onDismiss());
  const latestSlide = useRef(slide);
  latestSlide.current = slide;

  // at every drawing: whatever moved the sheet, it comes back to its place
  useEffect(() => latestSlide.current.rise());

  const pan = useRef(
    PanResponder.create({
      onStartShouldSetPanResponder: () => latest.current.panEnable,
      onPanResponderMove: (_, { dy }) => latestSlide.current.offset.setValue(dy),
      onPanResponderRelease: (_, { dy, vy }) =>
        dy > 0 && vy > flick ? latestSlide.current.leave() : latestSlide.current.rise(),
      onPanResponderTerminate: () => latestSlide.current.rise(),
    }),
  ).current;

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
  // a mouse that drags the sheet selects nothing, unless it begins on a text that can be selected
  sheet: {
    paddingTop: 12,
    borderTopLeftRadius: 18,
    borderTopRightRadius: 18,
    backgroundColor: siteColors.white,
    userSelect: 'none',
  },
});
