import { type ReactNode, type Ref, use, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { Animated, Platform, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { ClearOfEdges } from '@/components/display/ClearOfEdges';
import { useKeyboardHeight } from '@/components/hooks/useKeyboardHeight';
import { siteColors } from '@/styles/appColors';
import { Overlay } from './Overlay';
import { useKeptClear } from './toastPosition';

export interface SheetHandle {
  open(): void;
  close(): void;
}

interface BottomSheetRBSheetProps {
  /** Opens and closes the sheet. */
  refRBSheet: Ref<SheetHandle>;
  children?: ReactNode;
  /** Called when the sheet has closed. */
  onDismiss?: () => void;
  /** Takes the back key, which otherwise closes the sheet. */
  onBack?: () => void;
  height?: number;
  openDuration?: number;
  closeDuration?: number;
  animationType?: 'none' | 'fade' | 'slide';
  /** Moves the sheet out of the keyboard's way. */
  isKeyboardAvoidViewEnable?: boolean;
  containerStyle?: StyleProp<ViewStyle>;
  /** What screen readers call the sheet. */
  'aria-label'?: string;
}

/**
 * A sheet of a fixed height. It is closed through `refRBSheet` or by the back key, not by a tap beside it or a drag.
 */
export function BottomSheetRBSheet({
  refRBSheet,
  children,
  onDismiss,
  onBack,
  height = 600,
  openDuration = 0,
  closeDuration = 0,
  animationType = 'fade',
  isKeyboardAvoidViewEnable = true,
  containerStyle,
  ...names
}: BottomSheetRBSheetProps) {
  const [isOpen, setOpen] = useState(false);
  /** Whether `open` was called last, and not `close`. `isOpen` follows later. */
  const isWanted = useRef(false);
  const [shown] = useState(() => new Animated.Value(0));
  const keyboardHeight = useKeyboardHeight();
  const top = use(SafeAreaInsetsContext)?.top ?? 0;

  const animate = (toValue: number, duration: number, then?: () => void) =>
    Animated.timing(shown, { toValue, duration, useNativeDriver: Platform.OS !== 'web' }).start(then);
  const rise = () => animate(1, openDuration);
  const open = () => {
    isWanted.current = true;
    // it may be on its way out
    if (isOpen) rise();
    setOpen(true);
  };
  const close = () => {
    if (!isWanted.current) return;
    isWanted.current = false;
    animate(0, closeDuration, () => {
      if (isWanted.current) return;
      setOpen(false);
      onDismiss?.();
    });
  };
  useImperativeHandle(refRBSheet, () => ({ open, close }));

  // biome-ignore lint/correctness/useExhaustiveDependencies: only an opening starts the motion
  useEffect(() => {
    if (isOpen) rise();
  }, [isOpen]);

  return (
    <Overlay {...names} visible={isOpen} onBack={onBack ?? close}>
      <Animated.View
        style={[
          styles.backdrop,
          { paddingTop: top, paddingBottom: isKeyboardAvoidViewEnable ? keyboardHeight : 0 },
          animationType !== 'none' && { opacity: shown },
        ]}
      >
        <Animated.View
          ref={useKeptClear()}
          style={[
            styles.sheet,
            { height },
            animationType === 'slide' && {
              transform: [
                { translateY: shown.interpolate({ inputRange: [0, 1], outputRange: [height, 0] }) },
              ],
            },
            containerStyle,
          ]}
        >
          <View style={styles.handle} />
          <ClearOfEdges fills>{children}</ClearOfEdges>
        </Animated.View>
      </Animated.View>
    </Overlay>
  );
}

const styles = StyleSheet.create({
  backdrop: { flex: 1, justifyContent: 'flex-end', backgroundColor: 'rgba(37,37,37,0.6)' },
  sheet: {
    flexShrink: 1,
    paddingTop: 12,
    paddingHorizontal: 12,
    borderTopLeftRadius: 18,
    borderTopRightRadius: 18,
    backgroundColor: siteColors.white,
  },
  handle: {
    alignSelf: 'center',
    width: 40,
    height: 4,
    marginBottom: 4,
    borderRadius: 3,
    backgroundColor: siteColors.lighterGrey,
  },
});
