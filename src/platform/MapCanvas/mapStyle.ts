import { settings } from '../settings';

const { mapTiles, mapToken } = settings;
const withToken = (address: string) =>
  mapToken ? `${address}${address.includes('?') ? '&' : '?'}access_token=${mapToken}` : address;

/** A plain ground, and the tiles on it as far as they can be had. */
export const mapStyle = {
  version: 8 as const,
  sources: { tiles: { type: 'raster' as const, tiles: [withToken(mapTiles)], tileSize: 256, maxzoom: 19 } },
  layers: [
    { id: 'ground', type: 'background' as const, paint: { 'background-color': '#EEF1F3' } },
    { id: 'tiles', type: 'raster' as const, source: 'tiles' },
  ],
};
