import type { CalendarEvent, CalendarEventType } from '@/calendar/calendarEventModel';
import { byKind, byStart } from '@/calendar/entryOrder';
import { fetchOrder, getPinColor, type MapEvent, toMapEvent } from '@/calendar/mapEvent';
import type { InspectionDetail } from '@/orders/details/inspectionDetail';
import { offlineOrderDetails } from '@/orders/details/offlineOrderDetails';

/** Puts pins in the order of their kinds and sets those at one spot side by side. */
export function sortMapEventBaseOnType<Pin extends { type: CalendarEventType; lat?: number; long?: number }>(
  pins: readonly Pin[],
): (Pin & { anchor: number })[] {
  const atSpot = new Map<string, number>();
  return byKind(pins).map((pin) => {
    const spot = `${pin.lat},${pin.long}`;
    const before = atSpot.get(spot) ?? 0;
    atSpot.set(spot, before + 1);
    return { ...pin, anchor: before / 2 };
  });
}

const isWhole = (order: CalendarEvent['order']): order is InspectionDetail =>
  order !== undefined && 'orderFees' in order;

/** The numbered pins of the entries that have a place on the map, each with its order's details. */
export async function populateMapEvents(entries: readonly CalendarEvent[]): Promise<MapEvent[]> {
  const located = byKind(byStart(entries)).flatMap((entry) => {
    const address = fetchOrder(entry);
    return address?.latitude && address.longitude
      ? [{ entry, address, order: entry.order ?? entry.radonOrder }]
      : [];
  });
  // Entries from the phone's database have their whole order, but an unscheduled one has only a few of its fields.
  const missing = located.flatMap(({ order }) => (isWhole(order) ? [] : (order?.id ?? [])));
  const details = new Map((await offlineOrderDetails(missing)).map((detail) => [detail.id, detail]));
  return located.map(({ entry, address, order }, i) => ({
    ...toMapEvent(entry, address, i + 1, getPinColor(entry)),
    inspectionDetail: isWhole(order) ? order : details.get(order?.id ?? ''),
  }));
}
