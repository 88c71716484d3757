import type { Ref } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import type { FileUrl } from '../types';

export type FlashMode = 'auto' | 'on' | 'off';

/** What the back camera can do. */
export interface CameraInfo {
  neutralZoom: number;
  minZoom: number;
  maxZoom: number;
  isMultiCam: boolean;
  hasFlash: boolean;
  hasTorch: boolean;
}

export interface Recording {
  /**
   * Settles however the recording ends: by `stop`, by an error, or because the view turned idle or left the
   * screen. Rejects only when nothing was recorded that plays.
   */
  finished: Promise<FileUrl>;
  stop(): void;
}

/** Captures are upright files in the temporary folder, which the caller removes. */
export interface CameraHandle {
  /** Cheap enough for every step of a pinch. The factor outlasts an idle time. */
  setZoom(factor: number): void;
  /** A JPEG. It may be called again at once; the photos come in the order of the calls. */
  takePhoto(flash: FlashMode): Promise<FileUrl>;
  /** H.264 in MP4; WebM in a browser that can't write it. */
  record(torch: 'on' | 'off'): Recording;
}

/** Draw it once `camera.requestAccess` has granted the camera. */
export interface CameraViewProps {
  ref?: Ref<CameraHandle>;
  /** An idle view ends its recording and then releases the camera. */
  isActive: boolean;
  /** False when the microphone was refused: videos are silent then. */
  hasSound: boolean;
  /** Each time the camera has started: captures work from now on. */
  onReady(info: CameraInfo): void;
  /** There is no back camera, or it can't be started. */
  onUnavailable(error: Error): void;
  style?: StyleProp<ViewStyle>;
}
