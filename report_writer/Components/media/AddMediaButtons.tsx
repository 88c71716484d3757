/*
 * Shows a row of buttons that add media to one target by camera, from the device or from the
 * library. Each way hands over differently: the camera navigates to a route chosen for the target,
 * unless the caller replaces that step, the device runs the pick from `useDevicePick`, and the
 * library opens over local state.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { PlainText } from '@/components/text/PlainText';
import { Fonts, Theme } from '../../Assets/theme';
import type { MediaTarget } from '../../document/media/targets';
import { useReportNavigation } from '../../navigation/hooks';
import { Touchable } from '../buttons/Touchable';
import { AddMediaLibrary } from '../mediaLibrary/AddMediaLibrary';
import { mediaRoutes } from './mediaRoutes';
import { useDevicePick } from './useDevicePick';

interface AddMediaButtonsProps {
  target: MediaTarget;
  /** The gallery's look: outlined, in capitals. */
  isLarge?: boolean;
  /** In place of opening a camera. */
  onPressCamera?: () => void;
}

/** The three ways to add media to a target. */
export function AddMediaButtons({ target, isLarge = false, onPressCamera }: AddMediaButtonsProps) {
  const navigation = useReportNavigation();
  const pick = useDevicePick(target);
  // The library is mounted only while this is true, and its `onClose` has to set it back.
  const [isLibraryShown, setLibraryShown] = useState(false);
  // The name serves as React key and as visible text, so it must be unique. `onPressCamera`
  // replaces the navigation altogether, and `void` drops the result of the pick, so nothing here
  // waits for it.
  const ways = [
    ['Camera', onPressCamera ?? (() => navigation.navigate(mediaRoutes(target).camera, { target }))],
    ['Device', () => void pick()],
    ['Library', () => setLibraryShown(true)],
  ] as const;
  // With `isLarge` the icon gives way to a plus sign in the text: "Camera" becomes "+ CAMERA".
  return (
    <View style={styles.row}>
      {ways.map(([name, onPress]) => (
        <Touchable key={name} onPress={onPress} style={[styles.button, isLarge && styles.large]}>
          {!isLarge && (
            <Icon name="MaterialIcons/add-circle-outline" size={20} color={Theme.SECONDARY_BLUE} />
          )}
          <PlainText numberOfLines={1} style={[styles.label, isLarge && styles.largeLabel]}>
            {isLarge ? `+ ${name.toUpperCase()}` : name}
          </PlainText>
        </Touchable>
      ))}
      {isLibraryShown && <AddMediaLibrary target={target} onClose={() => setLibraryShown(false)} />}
    </View>
  );
}

/**
 * The buttons share the width equally, up to 128 each; `large` comes later in the style array and
 * lifts that limit.
 */
const styles = StyleSheet.create({
  row: { paddingHorizontal: 16, flexDirection: 'row', gap: 10 },
  button: { flex: 1, maxWidth: 128, height: 44, flexDirection: 'row', alignItems: 'center', gap: 5 },
  large: {
    maxWidth: '100%',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: 3,
    borderColor: Theme.SECONDARY_BLUE,
  },
  label: { fontFamily: Fonts.SemiBold, fontSize: 15, color: Theme.SECONDARY_BLUE },
  largeLabel: { fontFamily: Fonts.Bold, fontSize: 14, letterSpacing: 0.4 },
});
