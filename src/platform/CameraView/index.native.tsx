import { useEffect, useEffectEvent, useImperativeHandle, useLayoutEffect, useRef, useState } from 'react';
import { Platform } from 'react-native';
import {
  Camera,
  type CameraVideoOutput,
  getDefaultCameraDevice,
  useCameraDevice,
  usePhotoOutput,
  useVideoOutput,
} from 'react-native-vision-camera';
import { fileAddress, plainPath } from '../files/paths';
import { keepIfItPlays } from './keepIfItPlays';
import type { CameraViewProps, Recording } from './types';

const addressOf = (path: string) => fileAddress(plainPath(path));

function startRecording(output: CameraVideoOutput): Recording {
  let stop = () => {};
  const stopped = new Promise<void>((resolve) => {
    stop = resolve;
  });
  const record = async () => {
    // Android records H.264 by itself; an iPhone would take HEVC, which many browsers can't play.
    // Where the camera's format offers no H.264, HEVC is still better than no video.
    if (Platform.OS === 'ios') await output.setOutputSettings({ codec: 'h264' }).catch(console.warn);
    const recorder = await output.createRecorder({});
    return new Promise<string>((resolve, reject) => {
      recorder
        .startRecording(resolve, reject)
        .then(() => stopped)
        .then(() => (recorder.isRecording ? recorder.stopRecording() : undefined))
        .catch(reject);
    }).then(addressOf, (error) => keepIfItPlays(addressOf(recorder.filePath), error));
  };
  return { finished: record(), stop };
}

export function CameraView({ ref, isActive, hasSound, onReady, onUnavailable, style }: CameraViewProps) {
  const device = useCameraDevice('back', {
    physicalDevices: ['ultra-wide-angle', 'wide-angle', 'telephoto'],
  });
  // On iOS the defaults give HEIC and "mov".
  const photos = usePhotoOutput({ containerFormat: 'jpeg' });
  const videos = useVideoOutput({ fileType: 'mp4', enableAudio: hasSound });
  // A number, since an animated value would need the package's frame-processor add-on.
  const [zoom, setZoom] = useState(1);
  const [running, setRunning] = useState<{ recording: Recording; hasTorch: boolean }>();
  const [photosUnderWay, setPhotosUnderWay] = useState(0);
  const lastPhoto = useRef<Promise<unknown>>(Promise.resolve());
  const hasStarted = useRef(false);

  const reportMissing = useEffectEvent(() => onUnavailable(new Error('There is no back camera')));
  useEffect(() => {
    getDefaultCameraDevice('back').then((found) => found || reportMissing(), reportMissing);
  }, []);

  // A layout effect's clean-up runs before the camera's own, which ends the session.
  useLayoutEffect(() => {
    if (!isActive) running?.recording.stop();
    return running?.recording.stop;
  }, [isActive, running]);

  useImperativeHandle(ref, () => ({
    setZoom,
    takePhoto(flash) {
      setPhotosUnderWay((count) => count + 1);
      const taken = photos.capturePhotoToFile({ flashMode: device?.hasFlash ? flash : 'off' }, {});
      const settled = Promise.allSettled([lastPhoto.current, taken]);
      lastPhoto.current = settled.then(() => setPhotosUnderWay((count) => count - 1));
      return settled.then(async () => addressOf((await taken).filePath));
    },
    record(torch) {
      const recording = startRecording(videos);
      setRunning({ recording, hasTorch: torch === 'on' });
      const end = () => setRunning((now) => (now?.recording === recording ? undefined : now));
      recording.finished.then(end, end);
      return recording;
    },
  }));

  if (!device) return null;
  const { minZoom, maxZoom, hasFlash, hasTorch } = device;
  const torchMode = running?.hasTorch ? 'on' : 'off';
  return (
    <Camera
      style={style}
      device={device}
      outputs={[photos, videos]}
      isActive={isActive || running !== undefined || photosUnderWay > 0}
      zoom={Math.min(maxZoom, Math.max(minZoom, zoom))}
      torchMode={hasTorch ? torchMode : undefined}
      onStarted={() => {
        hasStarted.current = true;
        const isMultiCam = device.physicalDevices.length > 1;
        onReady({ neutralZoom: 1, minZoom, maxZoom, isMultiCam, hasFlash, hasTorch });
      }}
      // A running camera also reports harmless things here, such as a zoom overtaken by the next one.
      onError={(error) => (hasStarted.current ? console.warn(error) : onUnavailable(error))}
    />
  );
}
