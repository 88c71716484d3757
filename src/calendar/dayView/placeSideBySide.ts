import { CALENDAR_MAX_COLUMN } from '@/foundation/constants/appConstants';

/** When an appointment takes place, in milliseconds. Without an end it overlaps no other. */
interface Span {
  start: number;
  end?: number;
}

interface Extent {
  left: number;
  width: number;
  /** False beyond the columns that are drawn. */
  display: boolean;
}

const collide = (first: Span, second: Span): boolean =>
  first.end !== undefined && second.end !== undefined && first.end > second.start && first.start < second.end;

/**
 * An appointment also takes the columns to its right that are free at its time, except the one that is reserved for
 * the appointments that are not drawn.
 */
function placeColumns<Appointment extends Span>(columns: readonly Appointment[][], room: number) {
  const drawn = Math.min(columns.length, CALENDAR_MAX_COLUMN);
  const shares = Math.min(columns.length, CALENDAR_MAX_COLUMN + 1);
  const gap = shares > 1 ? 4.5 * shares : 0;
  return columns.flatMap((column, i) =>
    column.map((appointment): Appointment & Extent => {
      const taken = columns.findIndex(
        (other, j) => j > i && other.some((neighbour) => collide(neighbour, appointment)),
      );
      const span = Math.max(1, (taken === -1 ? drawn : Math.min(taken, drawn)) - i);
      return {
        ...appointment,
        left: (i / shares) * room,
        width: (room * span) / shares - gap,
        display: i < CALENDAR_MAX_COLUMN,
      };
    }),
  );
}

/** Places overlapping appointments side by side. `appointments` must be sorted by their start. */
export function placeSideBySide<Appointment extends Span>(
  appointments: readonly Appointment[],
  room: number,
): (Appointment & Extent)[] {
  const placed: (Appointment & Extent)[] = [];
  let columns: Appointment[][] = [];
  let latestEnd = 0;
  for (const appointment of appointments) {
    if (appointment.start >= latestEnd) {
      placed.push(...placeColumns(columns, room));
      columns = [];
      latestEnd = 0;
    }
    const free = columns.find((column) => !collide(column.at(-1) as Appointment, appointment));
    if (free) free.push(appointment);
    else columns.push([appointment]);
    latestEnd = Math.max(latestEnd, appointment.end ?? 0);
  }
  return [...placed, ...placeColumns(columns, room)];
}
