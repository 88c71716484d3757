import { type ReactNode, useEffect, useEffectEvent, useLayoutEffect, useRef } from 'react';
import { type KeyDownEvent, Modal, Platform, StyleSheet, View } from 'react-native';
import { device } from '@/platform/device';
import { TopLayer } from './TopLayer';
import { WithWindowInsets } from './windowInsets';

interface OverlayProps {
  visible: boolean;
  /** Called for the back key and Escape. Without it they do nothing. */
  onBack?: () => void;
  children: ReactNode;
  /** What screen readers call it. */
  'aria-label'?: string;
  'aria-describedby'?: string;
}

const isWeb = Platform.OS === 'web';

/** A transparent layer over the whole screen. While it is open it holds the focus and takes every touch. */
export const Overlay = ({ visible, ...rest }: OverlayProps) => (visible ? <OpenOverlay {...rest} /> : null);

// A component of its own, so that it is mounted when it opens: the overlay opened last lies on top.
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

  // Text fields stop the propagation of their keys, so Escape is caught in the capture phase.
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

/** Takes the focus from the page, as a modal does. Rendered before the content, which may focus a field of its own. */
function KeyboardCloser() {
  useLayoutEffect(() => device.dismissKeyboard(), []);
  return null;
}

// react-native-web removes `role` from an overlay that another one covers, but not its name and `aria-modal`.
const alwaysDialog: object = { accessibilityRole: 'dialog' };

// In the browser a press bubbles to the React parents of the overlay, although they lie behind it.
const kept = {
  onClick: (event: { stopPropagation(): void }) => event.stopPropagation(),
  onKeyDown: (event: KeyDownEvent) => {
    if (event.nativeEvent.key === 'Enter' || event.nativeEvent.key === ' ') event.stopPropagation();
  },
};

/** The element outside all overlays from which the last one was opened. */
let openerOnPage: HTMLElement | undefined;

/** In the browser it gives the focus back to the element that had it before the overlay opened. */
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
        // Not when another overlay has opened meanwhile, or the user has moved the focus.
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
