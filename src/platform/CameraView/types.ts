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
  /** May be called at every step of a pinch. The factor stays while the view is idle. */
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
  /** Called each time the camera has started. From then on captures work. */
  onReady(info: CameraInfo): void;
  /** Called when there is no back camera, or when it can't be started. */
  onUnavailable(error: Error): void;
  style?: StyleProp<ViewStyle>;
}
