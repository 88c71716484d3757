import { links } from '@/platform/links';
import { logError } from './logger';

/** Driving directions in the device's maps app. An empty start is the device's own position. */
export const openMapApp = (start: string, end: string): void =>
  void links.directions({ from: start, to: end }).catch(() => logError('openMapApp failed'));

export const openMapByAddress = (address: string): void =>
  void links.directions({ to: address, zoom: 15 }).catch(() => logError('openMapByAddress failed'));
