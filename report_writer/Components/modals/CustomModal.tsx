import type { ReactNode } from 'react';
import {
  Animated,
  Platform,
  type StyleProp,
  StyleSheet,
  useWindowDimensions,
  View,
  type ViewStyle,
} from 'react-native';
import { useKeyboardHeight } from '@/components/hooks/useKeyboardHeight';
import { FormScroll } from '@/components/inputs/FormScroll';
import { Overlay } from '@/components/overlays/Overlay';
import { useKeptClear } from '@/components/overlays/toastPosition';
import { PlainText } from '@/components/text/PlainText';
import { isTabletSize } from '@/platform/device/tablet';
import { Fonts, Theme } from '../../Assets/theme';
import { IconButton } from '../buttons/IconButton';
import { useInsets } from '../page/useInsets';
import { Backdrop } from './Backdrop';
import { useCountAsOpenSheet } from './openSheets';
import { useSheetMotion } from './useSheetMotion';

interface ModalProps {
  /** The content is mounted only while this is true. */
  isVisible: boolean;
  /**
   * The user wants it gone (icon, swipe, backdrop, back key); the owner then clears `isVisible`. Without it nothing
   * closes the sheet: for as long as its work can't be taken back.
   */
  onClose: (() => void) | undefined;
  /** The heading beside the close icon, and the dialog's name. */
  title?: string;
  /** The dialog's name, where the content has its own heading. */
  'aria-label'?: string;
  children?: ReactNode;
  /** Stays in view below the content: the place for buttons. */
  footer?: ReactNode;
  /** Left out, it is a bottom sheet on phones and a centred dialog on tablets. */
  isBottomSheet?: boolean;
  showCloseIcon?: boolean;
  showBackIcon?: boolean;
  /** Neither a swipe nor the backdrop closes it. */
  disableSwipe?: boolean;
  /** As tall as it may be, whatever it holds: for lists that are searched, and editors. */
  fill?: boolean;
  /** Not counted as an open sheet: the network modal itself waits until no sheet is open. */
  isNetworkModal?: boolean;
  /** Of the white container. */
  customStylesInner?: StyleProp<ViewStyle>;
}

/** A modal whose content does not scroll: it is short, or brings a list of its own. */
export const CustomModalSmall = (props: ModalProps) => (
  <Overlay visible={props.isVisible} onBack={props.onClose} aria-label={props['aria-label'] ?? props.title}>
    <Sheet {...props} />
  </Overlay>
);

/** A modal whose content scrolls when it is too tall. */
export const CustomModal = ({ children, ...rest }: ModalProps) => (
  <CustomModalSmall {...rest}>
    <FormScroll keyboardShouldPersistTaps="always" nestedScrollEnabled contentContainerStyle={styles.grow}>
      {children}
    </FormScroll>
  </CustomModalSmall>
);

function Sheet({
  onClose,
  title,
  children,
  footer,
  isBottomSheet,
  showCloseIcon = true,
  showBackIcon = false,
  disableSwipe = false,
  fill = false,
  isNetworkModal = false,
  customStylesInner,
}: ModalProps) {
  useCountAsOpenSheet(!isNetworkModal);
  const window = useWindowDimensions();
  const insets = useInsets();
  const keyboardHeight = useKeyboardHeight();
  const dismiss = disableSwipe ? undefined : onClose;
  const isHeld = dismiss === undefined;
  const { offset, opacity, panHandlers } = useSheetMotion(dismiss);

  const isTablet = isTabletSize(window);
  const isAtBottom = isBottomSheet ?? !isTablet;
  const isCramped = keyboardHeight > 0 || window.height < 500;
  const room = {
    paddingTop: isCramped ? insets.top + 12 : 100,
    paddingBottom: keyboardHeight + (isAtBottom ? 0 : isCramped ? 12 : 100),
  };
  const shape: StyleProp<ViewStyle> = isAtBottom
    ? [
        styles.bottomSheet,
        {
          paddingBottom: keyboardHeight ? 0 : insets.bottom,
          paddingLeft: insets.left,
          paddingRight: insets.right,
        },
      ]
    : [styles.dialog, { width: isTablet ? '75%' : '90%' }];

  return (
    <View style={[styles.layer, room, { justifyContent: isAtBottom ? 'flex-end' : 'center' }]}>
      <Animated.View style={[StyleSheet.absoluteFill, { opacity }]}>
        <Backdrop color="rgba(37, 37, 37, 0.55)" onPress={dismiss} />
      </Animated.View>
      <Animated.View
        ref={useKeptClear()}
        style={[
          styles.container,
          shape,
          fill && styles.grow,
          customStylesInner,
          { opacity, transform: [{ translateY: offset }] },
        ]}
      >
        {/* Only the top takes the swipe, so that lists in the content scroll and drag undisturbed. */}
        <View {...panHandlers} style={[styles.top, !isHeld && styles.swiped, grip]}>
          {isAtBottom && <View style={[styles.handle, isHeld && styles.unseen]} />}
          <View style={styles.bar}>
            {showBackIcon && (
              <IconButton
                icon="MaterialIcons/arrow-back"
                label="Back"
                size={26}
                color={Theme.GREY}
                disabled={!onClose}
                onPress={onClose}
              />
            )}
            <View style={[styles.titleBox, !showBackIcon && styles.indented]}>
              {title ? (
                <PlainText role="heading" numberOfLines={2} style={styles.title}>
                  {title}
                </PlainText>
              ) : null}
            </View>
            {showCloseIcon && (
              <IconButton
                icon="MaterialIcons/close"
                label="Close"
                size={26}
                color={Theme.GREY}
                disabled={!onClose}
                onPress={onClose}
              />
            )}
          </View>
        </View>
        <View style={[styles.content, fill && styles.filling]}>{children}</View>
        {footer}
      </Animated.View>
    </View>
  );
}

const grip = (Platform.OS === 'web' ? { touchAction: 'none', userSelect: 'none' } : {}) as ViewStyle;

const styles = StyleSheet.create({
  layer: { flex: 1 },
  grow: { flexGrow: 1 },
  container: { flexShrink: 1, overflow: 'hidden', backgroundColor: Theme.White },
  bottomSheet: { borderTopLeftRadius: 18, borderTopRightRadius: 18 },
  dialog: { alignSelf: 'center', borderRadius: 14, boxShadow: '0 12px 40px rgba(0, 0, 0, 0.25)' },
  top: { paddingTop: 8 },
  swiped: { minHeight: 24 },
  handle: { alignSelf: 'center', width: 40, height: 4, borderRadius: 2, backgroundColor: Theme.LIGHT_GREY },
  unseen: { opacity: 0 },
  bar: { flexDirection: 'row', alignItems: 'center', paddingHorizontal: 6 },
  titleBox: { flex: 1 },
  indented: { marginLeft: 10 },
  title: { marginVertical: 10, fontFamily: Fonts.SemiBold, fontSize: 20, color: Theme.BLACK },
  content: { flexShrink: 1 },
  filling: { flex: 1 },
});
