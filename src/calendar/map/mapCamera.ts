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

/** Where the camera stands so that a map of this size shows every pin. */
export function getMapCamera(
  events: readonly Pin[],
  area: Size,
  zoomOfOnePin: number,
): { center: LngLat; zoom: number } {
  const pins = events.filter(isLocated);
  const center = getCenterCoordinates(pins);
  if (pins.length < 2) return { center, zoom: zoomOfOnePin };
  const inner = { width: area.width - PADDING, height: area.height - PADDING };
  // an area without room inside the padding, as while it unfolds, has no fit of its own
  const size = inner.width > 0 && inner.height > 0 ? inner : DEFAULT_SIZE;
  return { center, zoom: getZoomLevel(getSwCoordinates(pins), getNeCoordinates(pins), size) };
}
