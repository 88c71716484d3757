import type { CameraInfo, FlashMode } from '@/platform/CameraView/types';
import type { IconName } from '@/styles/glyphs';

export type CameraMode = 'photo' | 'video';

export interface FlashSettings {
  photo: FlashMode;
  /** The torch. */
  video: 'on' | 'off';
}

export const DEFAULT_FLASH: FlashSettings = { photo: 'auto', video: 'on' };

const NEXT_FLASH = { auto: 'on', on: 'off', off: 'auto' } as const;

export const toggleFlash = (settings: FlashSettings, mode: CameraMode): FlashSettings =>
  mode === 'photo'
    ? { ...settings, photo: NEXT_FLASH[settings.photo] ?? 'auto' }
    : { ...settings, video: settings.video === 'on' ? 'off' : 'on' };

/** "unavailable" when the camera has no light for this mode. */
export const shownFlash = (settings: FlashSettings, mode: CameraMode, info: CameraInfo | undefined) =>
  (mode === 'photo' ? info?.hasFlash : info?.hasTorch) ? settings[mode] : 'unavailable';

export const FLASH_ICONS: Record<ReturnType<typeof shownFlash>, IconName> = {
  on: 'MaterialCommunityIcons/flash',
  off: 'MaterialCommunityIcons/flash-off',
  auto: 'MaterialCommunityIcons/flash-auto',
  unavailable: 'MaterialCommunityIcons/flash-alert',
};

export interface Lens {
  label: string;
  zoom: number;
  isSelected: boolean;
}

/**
 * Some phones with several lenses give the widest one the zoom factor 1. There every factor is one higher than its
 * label.
 */
export function lensButtons({ isMultiCam, minZoom }: CameraInfo, selected: number): Lens[] {
  const [wide, normal, close] = isMultiCam && minZoom >= 1 ? [1, 2, 3] : [minZoom, 1, 2];
  return [
    ...(isMultiCam ? [{ label: '0.5', zoom: wide, isSelected: selected === wide }] : []),
    { label: '1', zoom: normal, isSelected: selected === normal },
    { label: '2', zoom: close, isSelected: selected >= close },
  ];
}

export const boundedZoom = ({ minZoom, maxZoom }: CameraInfo, zoom: number): number =>
  Math.min(Math.max(zoom, minZoom || 1), maxZoom || 10);

/** By how many degrees the controls turn in each orientation. */
export const TURNS = { portrait: 0, landscapeLeft: -90, portraitUpsideDown: 0, landscapeRight: 90 };

/** The orientation for the angle of gravity, in degrees. No hook, in spite of its name. */
export function useDeviceRotationSensor(angle: number): keyof typeof TURNS {
  if (angle > 135 || angle <= -135) return 'landscapeLeft';
  if (angle > 45) return 'portrait';
  return angle > -45 ? 'landscapeRight' : 'portraitUpsideDown';
}

export const LONGEST_RECORDING_S = 119;

export const timerText = (seconds: number): string =>
  [Math.floor(seconds / 60), seconds % 60].map((part) => String(part).padStart(2, '0')).join(':');
