import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { VideoPlayer as Player } from '@/platform/VideoPlayer';
import { Theme } from '../../Assets/theme';
import { Touchable } from '../buttons/Touchable';

/** A video that starts paused, under a veil with a play button. It fills its parent. */
export function VideoPlayer({ url, onError }: { url: string; onError(): void }) {
  const [isPlaying, setPlaying] = useState(false);
  return (
    <View style={styles.fill}>
      <Player
        url={url}
        isPlaying={isPlaying}
        onPlayingChange={setPlaying}
        onError={onError}
        style={styles.fill}
      />
      {!isPlaying && (
        <Touchable
          aria-label="Play video"
          onPress={() => setPlaying(true)}
          style={[StyleSheet.absoluteFill, styles.veil]}
        >
          <Icon name="MaterialIcons/play-arrow" size={60} color={Theme.White} />
        </Touchable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  veil: { alignItems: 'center', justifyContent: 'center', backgroundColor: 'rgba(0, 0, 0, 0.7)' },
});
