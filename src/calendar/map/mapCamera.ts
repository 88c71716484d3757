import type { MapEvent } from '@/calendar/mapEvent';
import type { Moment } from '@/foundation/format/dates';

type Pin = Pick<MapEvent, 'lat' | 'long' | 'anchor'>;

interface Corner {
  lat: number;
  lng: number;
}

interface Size {
  width: number;
  height: number;
}

/** Longitude first. */
type LngLat = [lng: number, lat: number];

const TILE = 256;
/** The map draws each level with tiles of twice that width. */
const TILE_SHOWN = 2 * TILE;
const PIN_WIDTH = 32;
const CLOSEST = 16;
/** Keeps the pins clear of the map's edge. */
const PADDING = 100;
const DEFAULT_SIZE: Size = { width: 400, height: 600 };
const DEFAULT_CENTER: LngLat = [-74.2598633, 40.6976701];

const radians = (degrees: number) => (degrees * Math.PI) / 180;
const degrees = (angle: number) => (angle * 180) / Math.PI;

/** Only an entry with both coordinates stands on the map. */
export const isLocated = ({ lat, long }: Pin): boolean => lat !== 0 && long !== 0;

/** The day's first appointment that has not ended comes first; the others keep their places. */
export function putNextFirst<Event extends Pick<MapEvent, 'endTime'>>(
  events: readonly Event[],
  now: Moment,
): Event[] {
  const next = events.find(({ endTime }) => endTime?.isAfter(now));
  return next ? [next, ...events.filter((event) => event !== next)] : [...events];
}

/** The middle on the globe; every pin counts, also those at one spot. */
function getCenterCoordinates(pins: readonly Pin[]): LngLat {
  if (pins.length === 0) return DEFAULT_CENTER;
  let [x, y, z] = [0, 0, 0];
  for (const pin of pins) {
    const [lat, lng] = [radians(pin.lat), radians(pin.long)];
    x += Math.cos(lat) * Math.cos(lng);
    y += Math.cos(lat) * Math.sin(lng);
    z += Math.sin(lat);
  }
  return [degrees(Math.atan2(y, x)), degrees(Math.atan2(z, Math.hypot(x, y)))];
}

const corner = (choose: (...values: number[]) => number) => (pins: readonly Pin[]) => ({
  lat: choose(...pins.map(({ lat }) => lat)),
  lng: choose(...pins.map(({ long }) => long)),
});
const getSwCoordinates = corner(Math.min);
const getNeCoordinates = corner(Math.max);

/** A latitude's place on the Mercator map, as an angle. */
function latRad(lat: number): number {
  const sine = Math.sin(radians(lat));
  const angle = Math.log((1 + sine) / (1 - sine)) / 2;
  return Math.max(Math.min(angle, Math.PI), -Math.PI) / 2;
}

const zoom = (points: number, fraction: number) => Math.floor(Math.log2(points / TILE / fraction));

/** One level further out than the tightest fit. */
function getZoomLevel(sw: Corner, ne: Corner, size: Size = DEFAULT_SIZE): number {
  const east = ne.lng - sw.lng;
  const tightest = Math.min(
    zoom(size.height, (latRad(ne.lat) - latRad(sw.lat)) / Math.PI),
    zoom(size.width, (east < 0 ? east + 360 : east) / 360),
    CLOSEST,
  );
  return tightest > 0 ? tightest - 1 : CLOSEST;
}

/** Whether a place shows in the free part of the map, whose middle is `center`. */
function isInView({ lat, long }: Pin, [lng, middle]: LngLat, level: number, free: Size): boolean {
  const world = TILE_SHOWN * 2 ** level;
  const x = ((long - lng) / 360) * world;
  const y = ((latRad(lat) - latRad(middle)) / Math.PI) * world;
  return Math.abs(x) <= free.width / 2 - PIN_WIDTH && Math.abs(y) <= free.height / 2;
}

/**
 * The centre and zoom level at which every pin shows. `free` is the size of the part of the map that nothing covers:
 * pins far from the centre may need a lower zoom level than the whole `area` would.
 */
export function getMapCamera(
  events: readonly Pin[],
  area: Size,
  zoomOfOnePin: number,
  free: Size = area,
): { center: LngLat; zoom: number } {
  const pins = events.filter(isLocated);
  const center = getCenterCoordinates(pins);
  if (pins.length < 2) return { center, zoom: zoomOfOnePin };
  const inner = { width: area.width - PADDING, height: area.height - PADDING };
  // While the map unfolds it may be smaller than its padding.
  const size = inner.width > 0 && inner.height > 0 ? inner : DEFAULT_SIZE;
  let level = getZoomLevel(getSwCoordinates(pins), getNeCoordinates(pins), size);
  if (free.height > 0)
    while (level > 0 && !pins.every((pin) => isInView(pin, center, level, free))) level -= 1;
  return { center, zoom: level };
}
