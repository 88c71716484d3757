import { dayjs } from '@/foundation/format/dates';
import type { Chance } from '../../dev_server/src/seed/chance.ts';
import { orderOf } from './content';
import type { World } from './world';

const dayOf = (chance: Chance) => dayjs().add(chance.between(-3, 12), 'day');

/** The order as its next save makes it. */
export function newOrder(world: World, chance: Chance) {
  const save = world.nextSave();
  const request = orderOf(save, dayOf(chance).format('YYYY-MM-DD'), world.catalogue);
  return { save, request };
}

/** An event as its next save makes it; a series goes on every week for a month. */
export function newEvent(world: World, chance: Chance, isSeries = false) {
  const save = world.nextSave();
  const start = dayOf(chance);
  const day = start.format('YYYY-MM-DD');
  const hour = 10 + (save % 6);
  const request = {
    title: `${save} Meeting`,
    description: `Described by ${save}`,
    startDate: `${day} ${hour}:00:00`,
    endDate: `${day} ${hour + 1}:00:00`,
    isRecurring: isSeries ? 2 : 0,
    recurringDate: isSeries ? start.add(4, 'week').format('YYYY-MM-DD') : '',
  };
  return { save, request };
}
