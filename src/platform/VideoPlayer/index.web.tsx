import { useEffect, useRef } from 'react';
import { View } from 'react-native';
import { device } from '../device';
import type { VideoPlayerProps } from './types';

const filling = { position: 'absolute', width: '100%', height: '100%', objectFit: 'contain' } as const;

export function VideoPlayer({ url, isPlaying = false, onPlayingChange, onError, style }: VideoPlayerProps) {
  const video = useRef<HTMLVideoElement>(null);

  useEffect(() => device.onActive((isInFront) => isInFront || video.current?.pause()), []);
  useEffect(() => {
    // A browser may refuse to play without a tap; the controls are still there.
    if (isPlaying) video.current?.play().catch(() => {});
    else video.current?.pause();
  }, [isPlaying]);

  return (
    <View style={style}>
      {/* biome-ignore lint/a11y/useMediaCaption: an inspector's recording has no captions */}
      <video
        ref={video}
        src={url}
        autoPlay={isPlaying}
        onPlay={() => onPlayingChange?.(true)}
        onPause={() => onPlayingChange?.(false)}
        controls
        playsInline
        preload="metadata"
        style={filling}
        onEnded={({ currentTarget }) => {
          currentTarget.currentTime = 0;
        }}
        onError={({ currentTarget }) => onError?.(new Error(currentTarget.error?.message))}
      />
    </View>
  );
}
