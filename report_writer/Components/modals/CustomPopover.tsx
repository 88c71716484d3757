/*
 * Shows a small button that opens a message in an overlay, placed by the measured position of the
 * button. The owner holds `isVisible`: `onPress` asks for it to be set, and the backdrop, the
 * close icon and the back key ask for it to be cleared. The message is drawn only once there is a
 * box to place it by.
 */
import { StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { Overlay } from '@/components/overlays/Overlay';
import { PlainText } from '@/components/text/PlainText';
import { Theme } from '../../Assets/theme';
import { IconButton } from '../buttons/IconButton';
import { Touchable } from '../buttons/Touchable';
import { Backdrop } from './Backdrop';
import { useCountAsOpenSheet } from './openSheets';
import { useAnchor } from './useAnchor';

interface CustomPopoverProps {
  isVisible: boolean;
  onPress: () => void;
  onClose: () => void;
  /**
   * Also the name under which the overlay is announced.
   */
  message: string;
  /** Stands before the icon and is pressed with it. The message then shows at their right. */
  title?: string;
}

/** An information icon, and while `isVisible` a short message above it. */
export function CustomPopover({ isVisible, onPress, onClose, message, title }: CustomPopoverProps) {
  // The box and the window size are used together below, as the bubble is placed in window
  // coordinates.
  const { ref, onLayout, box, window } = useAnchor(isVisible);
  // Counts from `isVisible`, thus even before the box is known.
  useCountAsOpenSheet(isVisible);
  // A window 390 wide gives 312. From 450 on the width stays at 360.
  const width = Math.min(window.width * 0.8, 360);
  // Without a title the bubble is centred over the button but kept 8 from either edge. In a window
  // 390 wide, a button 44 wide at x 300 would put it at 166, which is cut to 70; at x 10 it would
  // be -124, which becomes 8. With a title it starts at the button's right edge: for x 16 and
  // width 120 that is 136, leaving at most 246. `collapsable` is off so that Android keeps the
  // view and it can be measured.
  return (
    <View ref={ref} onLayout={onLayout} collapsable={false} style={styles.anchor}>
      <Touchable
        aria-label={title ? `Information on ${title}` : 'Information'}
        onPress={onPress}
        style={styles.opener}
      >
        {title ? <PlainText style={styles.title}>{title}</PlainText> : null}
        <Icon name="MaterialCommunityIcons/information-outline" size={15} color={Theme.GREY} />
      </Touchable>
      {box && (
        <Overlay visible onBack={onClose} aria-label={message}>
          <Backdrop color="rgba(192, 192, 192, 0.2)" onPress={onClose} />
          <View
            style={[
              styles.bubble,
              title
                ? {
                    top: box.y,
                    left: box.x + box.width,
                    maxWidth: Math.min(width, window.width - box.x - box.width - 8),
                  }
                : {
                    width,
                    bottom: window.height - box.y,
                    left: Math.max(8, Math.min(box.x + (box.width - width) / 2, window.width - width - 8)),
                  },
            ]}
          >
            <PlainText style={styles.message}>{message}</PlainText>
            <IconButton
              icon="MaterialIcons/close"
              label="Close"
              size={15}
              color={Theme.GREY}
              onPress={onClose}
            />
          </View>
        </Overlay>
      )}
    </View>
  );
}

/**
 * The opener is at least 44 each way, far more than its icon of 15, to be easy to hit. The message
 * has no right margin because the close button follows it.
 */
const styles = StyleSheet.create({
  anchor: { alignSelf: 'center', maxWidth: '100%' },
  opener: {
    minWidth: 44,
    height: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 3,
  },
  title: { flexShrink: 1, fontSize: 14, textAlign: 'center', color: Theme.BLACK },
  bubble: {
    position: 'absolute',
    flexDirection: 'row',
    borderWidth: 0.7,
    borderRadius: 3,
    borderColor: Theme.LIGHT_GREY,
    backgroundColor: Theme.White,
    boxShadow: '0 4px 16px rgba(0, 0, 0, 0.15)',
  },
  message: { flexGrow: 1, flexShrink: 1, margin: 12, marginRight: 0, fontSize: 16, color: Theme.grey_1 },
});
