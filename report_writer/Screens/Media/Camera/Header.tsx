/*
 * Draws the bar above the camera's picture and the clock that lies over the picture during video
 * mode. Neither part keeps state: the flash setting, the time and the turn of the controls come
 * from the screen, and presses go back to it. The title and the back arrow don't turn with the
 * phone; the other controls do.
 */
import { Animated, StyleSheet, View } from 'react-native';
import { PlainText } from '@/components/text/PlainText';
import { Fonts, Theme } from '../../../Assets/theme';
import { IconButton } from '../../../Components/buttons/IconButton';
import { FLASH_ICONS, timerText } from './cameraRules';
import type { Turn } from './useTurn';

interface HeaderProps {
  /**
   * What the button shows, which includes "unavailable" as well as the settings themselves.
   */
  flash: keyof typeof FLASH_ICONS;
  turn: Turn;
  goBack: () => void;
  /**
   * Also called when the flash is unavailable: the button only turns grey, so that the caller can
   * answer the press.
   */
  toggleFlash: () => void;
  pickGallary: () => void;
}

export const Header = ({ flash, turn, goBack, toggleFlash, pickGallary }: HeaderProps) => (
  <View style={styles.bar}>
    <IconButton icon="MaterialIcons/arrow-back" label="Back" color={Theme.White} onPress={goBack} />
    <PlainText role="heading" style={styles.title}>
      Add media
    </PlainText>
    <Animated.View style={turn}>
      <IconButton
        icon={FLASH_ICONS[flash]}
        label={`Flash: ${flash}`}
        color={flash === 'unavailable' ? Theme.MIDGREY : Theme.White}
        onPress={toggleFlash}
      />
    </Animated.View>
    <Animated.View style={turn}>
      <IconButton
        icon="MaterialCommunityIcons/image-multiple"
        label="Pick from the device"
        color={Theme.White}
        onPress={pickGallary}
      />
    </Animated.View>
  </View>
);

/**
 * `time` is in whole seconds: 75 is shown as 01:15.
 */
export const VideoTimer = ({ time, turn }: { time: number; turn: Turn }) => (
  <Animated.View style={[styles.timer, turn]}>
    <PlainText role="timer" style={styles.time}>
      {timerText(time)}
    </PlainText>
  </Animated.View>
);

/**
 * `tabular-nums` gives all digits one width, so the clock doesn't shift at each second.
 */
const styles = StyleSheet.create({
  bar: { height: 56, paddingLeft: 4, paddingRight: 8, flexDirection: 'row', alignItems: 'center' },
  title: { flex: 1, fontFamily: Fonts.SemiBold, fontSize: 18, color: Theme.White },
  timer: {
    position: 'absolute',
    top: 28,
    alignSelf: 'center',
    paddingHorizontal: 12,
    paddingVertical: 4,
    borderRadius: 6,
    backgroundColor: 'rgba(0, 0, 0, 0.5)',
  },
  time: { fontFamily: Fonts.SemiBold, fontSize: 18, fontVariant: ['tabular-nums'], color: Theme.White },
});
