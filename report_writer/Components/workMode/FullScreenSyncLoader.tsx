/*
 * Draws a box over the whole screen, with a spinner until `isDone` turns true and a check mark
 * after that. The owner decides how long it stays: the overlay is visible for as long as this is
 * mounted, and no timer here removes it after success.
 */
import { StyleSheet, View } from 'react-native';
import { Spinner } from '@/components/display/Spinner';
import { useSpoken } from '@/components/hooks/useSpoken';
import { Icon } from '@/components/icons/Icon';
import { Overlay } from '@/components/overlays/Overlay';
import { PlainText } from '@/components/text/PlainText';
import { Fonts, Theme } from '../../Assets/theme';

/** Covers the screen while the work done offline is sent. Nothing the inspector does closes it. */
export function FullScreenSyncLoader({ isDone }: { isDone: boolean }) {
  // VoiceOver reads the first text by itself, as it goes to the new layer.
  useSpoken(isDone ? 'Synced Successfully' : undefined);
  return (
    <Overlay visible aria-label="Sync">
      <View style={styles.backdrop}>
        <View role="status" aria-live="polite" style={styles.box}>
          {isDone ? (
            <Icon name="MaterialIcons/check-circle-outline" size={35} color={Theme.success} />
          ) : (
            <Spinner aria-hidden size="large" color={Theme.SECONDARY_BLUE} />
          )}
          <PlainText style={[styles.text, { color: isDone ? Theme.success : Theme.SECONDARY_BLUE }]}>
            {isDone ? 'Synced\nSuccessfully' : 'Syncing\nInspection'}
          </PlainText>
        </View>
      </View>
    </Overlay>
  );
}

/**
 * The box is a square whose side is 30% of the backdrop's width, kept within 132 and 220: a width
 * of 400 gives 120, raised to 132, and 1000 gives 300, cut to 220. The `66` appended to the
 * backdrop's colour is a hex alpha of 40%, which needs `Theme.BLACK` to be a six-digit hex colour.
 */
const styles = StyleSheet.create({
  backdrop: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: `${Theme.BLACK}66` },
  box: {
    width: '30%',
    minWidth: 132,
    maxWidth: 220,
    aspectRatio: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 10,
    borderRadius: 14,
    backgroundColor: Theme.White,
  },
  text: { fontFamily: Fonts.SemiBold, fontSize: 16, textAlign: 'center' },
});
