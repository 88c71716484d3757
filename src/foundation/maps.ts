import { links } from '@/platform/links';
import { tellIfNotOpened } from './tellIfNotOpened';

/** Driving directions in the device's maps app. An empty start is the device's own position. */
export const openMapApp = (start: string, end: string): void =>
  tellIfNotOpened('openMapApp', links.directions({ from: start, to: end }));

export const openMapByAddress = (address: string): void =>
  tellIfNotOpened('openMapByAddress', links.directions({ to: address, zoom: 15 }));
