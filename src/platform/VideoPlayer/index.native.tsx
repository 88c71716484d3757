import { useVideoPlayer, VideoView } from 'expo-video';
import { useEffect, useEffectEvent } from 'react';
import type { VideoPlayerProps } from './types';

export function VideoPlayer({ url, isPlaying = false, onPlayingChange, onError, style }: VideoPlayerProps) {
  const player = useVideoPlayer(url);
  const reportPlaying = useEffectEvent((now: boolean) => onPlayingChange?.(now));
  const reportFailure = useEffectEvent((message?: string) => onError?.(new Error(message)));

  useEffect(() => {
    const subscriptions = [
      player.addListener(
        'statusChange',
        ({ status, error }) => status === 'error' && reportFailure(error?.message),
      ),
      // A video that is buffering does not play either, but that is no pause.
      player.addListener(
        'playingChange',
        (now) => player.status === 'loading' || reportPlaying(now.isPlaying),
      ),
      player.addListener('playToEnd', () => {
        player.pause();
        player.seekBy(-player.duration);
      }),
    ];
    return () => {
      for (const subscription of subscriptions) subscription.remove();
    };
  }, [player]);

  useEffect(() => {
    if (isPlaying) player.play();
    else player.pause();
  }, [isPlaying, player]);

  // The type checker reads the package's browser form of the view.
  return <VideoView player={player as never} nativeControls contentFit="contain" style={style} />;
}
