import { StyleSheet, View } from 'react-native';
import { Overlay } from '@/components/overlays/Overlay';
import { PlainText } from '@/components/text/PlainText';
import { Theme } from '../../Assets/theme';
import { IconButton } from '../buttons/IconButton';
import { Backdrop } from './Backdrop';
import { useCountAsOpenSheet } from './openSheets';
import { useAnchor } from './useAnchor';

interface CustomPopoverProps {
  isVisible: boolean;
  onPress: () => void;
  onClose: () => void;
  message: string;
}

/** An information icon, and while `isVisible` a short message above it. */
export function CustomPopover({ isVisible, onPress, onClose, message }: CustomPopoverProps) {
  const { ref, onLayout, box, window } = useAnchor(isVisible);
  useCountAsOpenSheet(isVisible);
  const width = Math.min(window.width * 0.8, 360);
  return (
    <View ref={ref} onLayout={onLayout} collapsable={false} style={styles.anchor}>
      <IconButton
        icon="MaterialCommunityIcons/information-outline"
        label="Information"
        size={15}
        color={Theme.GREY}
        onPress={onPress}
      />
      {box && (
        <Overlay visible onBack={onClose} aria-label={message}>
          <Backdrop color="rgba(192, 192, 192, 0.2)" onPress={onClose} />
          <View
            style={[
              styles.bubble,
              {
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

const styles = StyleSheet.create({
  anchor: { alignSelf: 'center' },
  bubble: {
    position: 'absolute',
    flexDirection: 'row',
    borderWidth: 0.7,
    borderRadius: 3,
    borderColor: Theme.LIGHT_GREY,
    backgroundColor: Theme.White,
    boxShadow: '0 4px 16px rgba(0, 0, 0, 0.15)',
  },
  message: { flex: 1, margin: 12, marginRight: 0, fontSize: 16, color: Theme.grey_1 },
});
