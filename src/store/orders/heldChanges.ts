import { displayLoader, setParams } from '@/foundation/actions';
import { ask, choose } from '@/foundation/ask';
import { isOnline } from '@/foundation/isOnline';
import { reasonOf } from '@/orders/offline/changeTexts';
import {
  allHeldChanges,
  canBeMended,
  discardEdit,
  dropRetired,
  type HeldChanges,
  keepHeld,
  readHeldChanges,
} from '@/orders/offline/heldChanges';
import { refreshOrder, showChangedOrder } from '@/store/orders/refreshOrder';
import type { AppThunk } from '@/store/thunks';
import { syncDatabase } from '@/sync/syncDatabase';

/** The flag by which the strip above the page offers to show what can't be sent: "new", "seen" or "". */
export const HELD_CHANGES = 'heldChanges';

export const checkHeldChanges = (): AppThunk<Promise<void>> => async (dispatch) => {
  const all = await allHeldChanges();
  const isNew = all.some(({ isSeen }) => !isSeen);
  dispatch(setParams({ label: HELD_CHANGES, value: isNew ? 'new' : all.length > 0 ? 'seen' : '' }));
};

const lines = (...parts: string[]) => parts.filter(Boolean).join('\n\n');

const FEES_LEFT_OUT =
  'The office no longer offers one of the fees or coupons that you entered. All else was sent; please check the fees of this order. You entered:';

const REPLACED =
  'The office has taken somebody off this order whose details you changed. Your changes may not have arrived, so please check them under People:';

type Decision = 'keep' | 'drop' | 'discard';

/** The title, and where the change is, by what waits. */
const KEPT: Record<'booking' | 'edit' | 'failing', [title: string, text: string]> = {
  booking: ['Inspection Not Booked', 'Until then it waits on this device, and is not booked'],
  edit: ['Changes Not Sent', 'Your changes wait on this device, and the office does not have them'],
  failing: ['Order Not Saved', 'What you entered is kept on this device'],
};

const decide = (order: string, waiting: NonNullable<HeldChanges['waiting']>): Promise<Decision> => {
  const { isBooking, isFailing, retired, values } = waiting;
  const [title, text] = KEPT[isFailing ? 'failing' : isBooking ? 'booking' : 'edit'];
  const kept = values.length > 0 ? `${text}:\n${values.join('\n')}` : `${text}.`;
  return choose<Decision>(title, lines(order, reasonOf(waiting), kept), [
    { text: 'Keep', style: 'cancel', means: 'keep' },
    ...(retired.length > 0 ? [{ text: 'Send Without It', means: 'drop' } as const] : []),
    // a booking can be deleted like any other order
    ...(isBooking ? [] : [{ text: 'Discard', style: 'destructive', means: 'discard' } as const]),
  ]);
};

/** False when it came too late. */
const ACTIONS: Record<Decision, (told: HeldChanges) => Promise<unknown>> = {
  keep: keepHeld,
  drop: dropRetired,
  discard: (told) => syncDatabase.betweenPushes(() => discardEdit(told)),
};

const TOO_LATE =
  'Your changes were sent once more in the meantime, and the office may have taken them. Please check the order.';

/** Tells the user of one order, and does what he decides about the changes that wait. */
const tell =
  (changes: HeldChanges): AppThunk<Promise<Decision>> =>
  async (dispatch, getState) => {
    const { orderUUID, order, waiting, leftOut, replaced } = changes;
    if (leftOut)
      await ask('Fees Not Sent', lines(order, FEES_LEFT_OUT, leftOut.join('\n')), [{ text: 'Okay' }]);
    if (replaced)
      await ask('No Longer on This Order', lines(order, REPLACED, replaced.join('\n')), [{ text: 'Okay' }]);
    const decision = waiting ? await decide(order, waiting) : 'keep';
    let result: unknown;
    const act = async () => {
      result = await ACTIONS[decision](changes);
    };
    await dispatch(showChangedOrder(orderUUID, act));
    if (result === false) await ask('Changes Not Discarded', lines(order, TOO_LATE), [{ text: 'Okay' }]);
    if (isOnline() && decision === 'discard') await dispatch(refreshOrder(orderUUID));
    if (isOnline() && decision === 'drop') void syncDatabase.sync(dispatch, getState().loggedInUser);
    await dispatch(checkHeldChanges());
    return decision;
  };

/** Shows everything that can't be sent, one order after the other. */
export const showHeldChanges = (): AppThunk<Promise<void>> => async (dispatch) => {
  for (const changes of await allHeldChanges()) await dispatch(tell(changes));
};

/**
 * To be awaited before the order is changed further. False when that is useless, since an earlier change can't be sent
 * and the user keeps it. `isEdit`: the user can mend the change.
 */
export const settleHeldChanges =
  (orderUUID: string, { isEdit = false } = {}): AppThunk<Promise<boolean>> =>
  async (dispatch) => {
    const changes = await readHeldChanges(orderUUID);
    if (!changes?.waiting) return true;
    dispatch(displayLoader(false));
    const decision = await dispatch(tell(changes));
    dispatch(displayLoader(true));
    return decision === 'discard' || (isEdit && canBeMended(changes.waiting));
  };
