import type { Chance } from '../../dev_server/src/seed/chance.ts';
import type { Phone } from './phone';
import type { World } from './world';

export type PhoneStep = (world: World, phone: Phone, chance: Chance) => unknown;
export type Row = Record<string, unknown>;
export type App = typeof import('./app');

const anyRow = (_row: Row): unknown => true;

/** One of the phone's own rows. */
export async function pickRow(
  phone: Phone,
  table: string,
  chance: Chance,
  isWanted: (row: Row) => unknown = anyRow,
) {
  const rows = ((await phone.run((app) => app.rowsOf(table))) ?? []).filter(isWanted);
  return rows.length > 0 ? chance.pick(rows) : undefined;
}

/** Mostly the record that was changed last, so that phones and office often change the same one. */
export const pickBusy = async (
  world: World,
  phone: Phone,
  table: string,
  chance: Chance,
  isWanted = anyRow,
) =>
  (chance.happens(0.6) &&
    (await pickRow(
      phone,
      table,
      chance,
      (row) => isWanted(row) && row.id === world.ledger.lastChanged(table),
    ))) ||
  pickRow(phone, table, chance, isWanted);

/** A change by the user. The phone's next step waits for its result: the record's UUID, or nothing. */
export function change(
  world: World,
  phone: Phone,
  what: { id?: unknown; save?: number; isSeries?: boolean },
  work: (app: App) => Promise<string | undefined>,
): void {
  phone.userWaits = phone.run(work).then((told) => {
    world.note(phone, { ...what, id: String(what.id ?? told), takenAs: told, hasWorked: Boolean(told) });
  });
}
