/*
 * Shows the live picture and passes on what the camera and the fingers report. Access is asked for
 * once, on mounting, and the camera view is mounted only when it is granted. From then on, its
 * reports of being ready or unavailable decide both the message shown here and the `info` that the
 * screen works with.
 */
import { useIsFocused } from '@react-navigation/native';
import { type RefObject, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { GestureDetector, usePinchGesture } from 'react-native-gesture-handler';
import { SpokenText } from '@/components/text/SpokenText';
import { CameraView } from '@/platform/CameraView';
import type { CameraHandle, CameraInfo } from '@/platform/CameraView/types';
import { camera } from '@/platform/camera';
import type { CameraAccess } from '@/platform/camera/types';
import { device } from '@/platform/device';
import { Theme } from '../../../Assets/theme';
import { logFailure } from '../../../foundation/errorLog';

interface ViewfinderProps {
  cameraRef: RefObject<CameraHandle | null>;
  /** `undefined` when the camera has gone. */
  onInfo: (info: CameraInfo | undefined) => void;
  /** With the change of scale since the last call. */
  onPinch: (factor: number) => void;
}

/** The camera's picture, or why there is none. Behind another screen or in the background the camera rests. */
export function Viewfinder({ cameraRef, onInfo, onPinch }: ViewfinderProps) {
  const isFocused = useIsFocused();
  // Taken as true until the device reports a change.
  const [isInForeground, setInForeground] = useState(true);
  // `undefined` until the question is answered; neither the picture nor a message is shown then.
  // Without the microphone the camera still runs, but with no sound.
  const [access, setAccess] = useState<CameraAccess>();
  const [isUnavailable, setUnavailable] = useState(false);
  useEffect(() => device.onActive(setInForeground), []);
  // `void` keeps the promise from being returned, since an effect may return only its clean-up.
  useEffect(() => void camera.requestAccess().then(setAccess), []);
  // `runOnJS` is needed because `onPinch` works with React refs and the camera handle. Each call
  // brings only the latest change: two calls with 1.1 make 1.21 in all.
  const pinch = usePinchGesture({ runOnJS: true, onUpdate: ({ scaleChange }) => onPinch(scaleChange) });

  // A refusal goes before a missing camera. The strict `false` keeps the unanswered question from
  // counting as a refusal.
  const problem =
    access?.camera === false
      ? 'The camera may not be used. Allow it in the settings of your device or browser.'
      : isUnavailable && 'Sorry No device Found ';
  return (
    <GestureDetector gesture={pinch}>
      <View collapsable={false} style={styles.frame}>
        {access?.camera && (
          <CameraView
            ref={cameraRef}
            isActive={isFocused && isInForeground}
            hasSound={access.microphone}
            onReady={(info) => {
              setUnavailable(false);
              onInfo(info);
            }}
            onUnavailable={(error) => {
              logFailure(error, '(RW) Media index', 'Media()-->CameraView()');
              // The camera view stays mounted, so a later `onReady` can take the message away
              // again.
              setUnavailable(true);
              onInfo(undefined);
            }}
            style={StyleSheet.absoluteFill}
          />
        )}
        {problem && <SpokenText style={styles.problem}>{problem}</SpokenText>}
      </View>
    </GestureDetector>
  );
}

const styles = StyleSheet.create({
  frame: { flex: 1, justifyContent: 'center' },
  problem: { margin: 32, fontSize: 17, textAlign: 'center', color: Theme.failure },
});
