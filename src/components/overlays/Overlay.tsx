import { type ReactNode, useEffect, useEffectEvent, useLayoutEffect, useRef } from 'react';
import { type KeyDownEvent, Modal, Platform, StyleSheet, View } from 'react-native';
import { device } from '@/platform/device';
import { TopLayer } from './TopLayer';
import { WithWindowInsets } from './windowInsets';

interface OverlayProps {
  visible: boolean;
  /** The back key, or Escape. Without it the overlay stays. */
  onBack?: () => void;
  children: ReactNode;
  /** What screen readers call it. */
  'aria-label'?: string;
  'aria-describedby'?: string;
}

const isWeb = Platform.OS === 'web';

/** A transparent layer over the whole screen. While it is open it holds the focus and takes every touch. */
export const Overlay = ({ visible, ...rest }: OverlayProps) => (visible ? <OpenOverlay {...rest} /> : null);

// mounted with its content, so that the one opened last lies on top
function OpenOverlay({ onBack, children, ...names }: Omit<OverlayProps, 'visible'>) {
  const goBack = useEffectEvent(() => onBack?.());
  useReturnOfFocus();
  useEffect(
    () =>
      device.onBack(() => {
        goBack();
        return true;
      }),
    [],
  );

  // a text field keeps its keys to itself, so Escape is caught on its way there
  const catchEscape = (event: KeyDownEvent) => {
    const field = event.target as unknown;
    const isTyping = field instanceof HTMLInputElement || field instanceof HTMLTextAreaElement;
    const isInside = isTyping && (event.currentTarget as unknown as Element).contains(field);
    if (event.nativeEvent.key !== 'Escape' || !isInside) return;
    event.preventDefault();
    event.stopPropagation();
    onBack?.();
  };
  const content = <WithWindowInsets>{children}</WithWindowInsets>;
  // iOS refuses a second modal beside an open one, and turns an iPhone upright for the first.
  if (Platform.OS === 'ios')
    return (
      <TopLayer isModal>
        <KeyboardCloser />
        <View {...names} style={styles.fill} onStartShouldSetResponder={() => true}>
          {content}
        </View>
      </TopLayer>
    );
  return (
    <Modal
      {...names}
      {...(isWeb && alwaysDialog)}
      transparent
      animationType="none"
      statusBarTranslucent
      {...(!isWeb && { onRequestClose: () => onBack?.() })}
    >
      <View style={styles.fill} {...(isWeb && { ...kept, onKeyDownCapture: catchEscape })}>
        {content}
      </View>
    </Modal>
  );
}

/** A modal takes the focus from the page. Stands before the content, which may give it to a field of its own. */
function KeyboardCloser() {
  useLayoutEffect(() => device.dismissKeyboard(), []);
  return null;
}

// react-native-web takes `role` from an overlay that another covers, but leaves its name and `aria-modal`.
const alwaysDialog: object = { accessibilityRole: 'dialog' };

// In the browser a press passes on to whatever holds the overlay, although that lies behind it.
const kept = {
  onClick: (event: { stopPropagation(): void }) => event.stopPropagation(),
  onKeyDown: (event: KeyDownEvent) => {
    if (event.nativeEvent.key === 'Enter' || event.nativeEvent.key === ' ') event.stopPropagation();
  },
};

/** The last element of the page itself from which an overlay was opened. */
let openerOnPage: HTMLElement | undefined;

/** In the browser the element that had the focus before gets it back. */
function useReturnOfFocus() {
  const opener = useRef(isWeb ? document.activeElement : null);
  useEffect(() => {
    const element = opener.current;
    if (!(isWeb && element instanceof HTMLElement)) return;
    if (!element.closest('[role="dialog"]')) openerOnPage = element;
    const openerOfFirst = openerOnPage;
    return () => {
      let left: Element | null = null;
      queueMicrotask(() => {
        left = document.activeElement;
      });
      setTimeout(() => {
        // unless another overlay has opened meanwhile, or the user has gone on
        const now = document.activeElement;
        const open = now?.closest('[role="dialog"]');
        if (open ? open.contains(element) : now === left || now === document.body) element.focus();
        // opened from a menu that has closed since
        if (!element.isConnected && now === document.body) openerOfFirst?.focus();
      }, 0);
    };
  }, []);
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
