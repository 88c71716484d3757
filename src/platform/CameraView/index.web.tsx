import { type ComponentRef, useEffect, useEffectEvent, useImperativeHandle, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { type OpenCamera, openCamera } from './browserCamera';
import type { CameraViewProps } from './types';

const notReady = () => Promise.reject(new Error('The camera is not ready'));

export function CameraView({ ref, isActive, hasSound, onReady, onUnavailable, style }: CameraViewProps) {
  const frame = useRef<ComponentRef<typeof View>>(null);
  const open = useRef<OpenCamera>(undefined);
  const zoom = useRef(1);
  const reportReady = useEffectEvent(onReady);
  const reportFailure = useEffectEvent(onUnavailable);

  useEffect(() => {
    if (!isActive) return;
    // Each start has a `video` element of its own: a slow start must not put its stream into that of the next one.
    const video = Object.assign(document.createElement('video'), { muted: true, playsInline: true });
    video.style.cssText = 'position: absolute; width: 100%; height: 100%; object-fit: cover';
    (frame.current as unknown as HTMLElement).append(video);
    let isWanted = true;
    openCamera(video, hasSound, () => reportFailure(new Error('The camera was taken away'))).then(
      (camera) => {
        if (!isWanted) return camera.close();
        open.current = camera;
        camera.setZoom(zoom.current);
        reportReady(camera.info);
      },
      (error) => isWanted && reportFailure(error),
    );
    return () => {
      isWanted = false;
      open.current?.close();
      open.current = undefined;
      video.remove();
    };
  }, [isActive, hasSound]);

  useImperativeHandle(ref, () => ({
    setZoom(factor) {
      zoom.current = factor;
      open.current?.setZoom(factor);
    },
    takePhoto: async (flash) => open.current?.takePhoto(flash) ?? notReady(),
    record: (torch) => open.current?.record(torch) ?? { finished: notReady(), stop() {} },
  }));

  return <View ref={frame} style={[styles.frame, style]} />;
}

const styles = StyleSheet.create({ frame: { overflow: 'hidden', backgroundColor: 'black' } });
