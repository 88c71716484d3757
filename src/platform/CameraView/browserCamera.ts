import { drawZoomed, sizeOfVideo, storeJpeg } from '../images/browserImages';
import type { Size } from '../images/reduction';
import { jobQueue } from '../jobQueue';
import { startRecording } from './browserRecording';
import type { CameraHandle, CameraInfo, FlashMode, Recording } from './types';

const MAX_CROP = 4;
const PHOTO_QUALITY = 0.92;
// An exact facing mode fails without a back camera; without a size the picture is 640 × 480.
const PICTURE = { facingMode: { ideal: 'environment' }, width: { ideal: 4032 }, height: { ideal: 3024 } };

/** What browsers on phones add to the standard capabilities. */
interface Abilities {
  zoom?: { min: number; max: number };
  torch?: boolean;
}

export interface OpenCamera extends CameraHandle {
  info: CameraInfo;
  /** Releases the camera once the captures under way have ended. */
  close(): void;
}

function cropped(source: CanvasImageSource, size: Size, crop: number): OffscreenCanvas {
  const canvas = new OffscreenCanvas(Math.round(size.width / crop), Math.round(size.height / crop));
  drawZoomed(canvas, source, size, crop);
  return canvas;
}

/** Shows the back camera in `video`. `onLost` is called when the system takes it away. */
export async function openCamera(
  video: HTMLVideoElement,
  hasSound: boolean,
  onLost: () => void,
): Promise<OpenCamera> {
  const stream = await navigator.mediaDevices.getUserMedia({ video: PICTURE });
  const track = stream.getVideoTracks()[0]!;
  const microphone = hasSound
    ? await navigator.mediaDevices.getUserMedia({ audio: true }).catch(() => {})
    : null;
  const sound = microphone?.getAudioTracks() ?? [];
  const release = () => {
    for (const one of [track, ...sound]) one.stop();
  };
  video.srcObject = stream;
  await video.play().catch((error) => {
    release();
    throw error;
  });

  const { zoom: ownZoom, torch: hasTorch = false } = (track.getCapabilities?.() ?? {}) as Abilities;
  const stills = 'ImageCapture' in globalThis ? new ImageCapture(track) : undefined;
  const photo = await stills?.getPhotoCapabilities().catch(() => {});
  const hasFlash = photo?.fillLightMode?.includes('flash') ?? false;
  const isStillLarger = (photo?.imageWidth?.max ?? 0) > Math.max(video.videoWidth, video.videoHeight);
  const [minZoom, maxZoom] = [ownZoom?.min ?? 1, ownZoom?.max ?? MAX_CROP];

  let crop = 1;
  let recording: Recording | undefined;
  const inOrder = jobQueue();
  // Constraints replace each other, so each call names all of them.
  const controls: { zoom?: number; torch?: boolean } = {};
  const control = (change: typeof controls) =>
    void track
      .applyConstraints({ advanced: [Object.assign(controls, change) as MediaTrackConstraintSet] })
      .catch(console.warn);

  async function takeStill(flash: FlashMode, itsCrop: number) {
    const fillLightMode = flash === 'on' ? 'flash' : flash;
    const bitmap = await createImageBitmap(await stills!.takePhoto(hasFlash ? { fillLightMode } : {}));
    const canvas = cropped(bitmap, bitmap, itsCrop);
    bitmap.close();
    return canvas;
  }

  track.onended = () => {
    recording?.stop();
    onLost();
  };

  return {
    info: { neutralZoom: 1, minZoom, maxZoom, isMultiCam: minZoom < 1, hasFlash, hasTorch },
    setZoom(factor) {
      const zoom = Math.min(maxZoom, Math.max(minZoom, factor));
      if (ownZoom) return control({ zoom });
      crop = zoom;
      video.style.transform = `scale(${crop})`;
    },
    takePhoto(flash) {
      const itsCrop = crop;
      // The video frame at the moment of the tap. It becomes the photo unless the camera can take a better one.
      const frame = cropped(video, sizeOfVideo(video), itsCrop);
      return inOrder(async () => {
        const still = hasFlash || isStillLarger ? await takeStill(flash, itsCrop).catch(console.warn) : null;
        return storeJpeg(still ?? frame, PHOTO_QUALITY);
      });
    },
    record(torch) {
      recording = startRecording(video, sound, () => crop);
      if (hasTorch && torch === 'on') {
        control({ torch: true });
        void Promise.allSettled([recording.finished]).then(() => control({ torch: false }));
      }
      return recording;
    },
    close() {
      track.onended = null;
      recording?.stop();
      void Promise.allSettled([inOrder(async () => {}), recording?.finished]).then(release);
    },
  };
}
