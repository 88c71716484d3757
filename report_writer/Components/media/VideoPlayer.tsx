/*
 * Wraps the platform's player and holds the playing state that the two share. The veil's button
 * sets it, and the player reports its own changes through `onPlayingChange`, so a pause made in
 * the player brings the veil back.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { VideoPlayer as Player } from '@/platform/VideoPlayer';
import { Theme } from '../../Assets/theme';
import { Touchable } from '../buttons/Touchable';

interface VideoPlayerProps {
  url: string;
  startsPlaying?: boolean;
  onError(): void;
}

/** A video with a veil and a play button over it while it is paused, as it starts. It fills its parent. */
export function VideoPlayer({ url, startsPlaying = false, onError }: VideoPlayerProps) {
  // `startsPlaying` is read on the first render only. Changing it later neither starts nor stops
  // the video.
  const [isPlaying, setPlaying] = useState(startsPlaying);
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
