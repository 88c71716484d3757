import { settings } from '../settings';

const { mapTiles, mapToken } = settings;
const withToken = (address: string) =>
  mapToken ? `${address}${address.includes('?') ? '&' : '?'}access_token=${mapToken}` : address;

/** A plain background with the tiles on it. Without a connection only the background shows. */
export const mapStyle = {
  version: 8 as const,
  sources: { tiles: { type: 'raster' as const, tiles: [withToken(mapTiles)], tileSize: 256, maxzoom: 19 } },
  layers: [
    { id: 'ground', type: 'background' as const, paint: { 'background-color': '#EEF1F3' } },
    { id: 'tiles', type: 'raster' as const, source: 'tiles' },
  ],
};
