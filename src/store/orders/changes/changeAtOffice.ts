import { type Answer, ask } from '@/foundation/ask';
import { isOnline } from '@/foundation/isOnline';
import { logError } from '@/foundation/logger';
import { oneAtATime } from '@/foundation/oneAtATime';
import { reasonOf } from '@/orders/offline/changeTexts';
import { readHeldChanges } from '@/orders/offline/heldChanges';
import { done, MUST_SYNC_FIRST, NO_CONNECTION, noAnswer, notDone, type Outcome } from '@/orders/outcome';
import { holderOfEdit } from '@/store/orders/drafts/loadOrderDraft';
import { settleHeldChanges } from '@/store/orders/heldChanges';
import { refreshOrder } from '@/store/orders/refreshOrder';
import { mayEditInspections } from '@/store/session/rights';
import type { AppThunk } from '@/store/thunks';
import { underLoader } from '@/store/underLoader';
import { syncDatabase } from '@/sync/syncDatabase';

const UNSURE = 'The office did not answer. Please check the order before you try again.';

interface Question {
  title: string;
  message: string;
  yes: Answer;
  no: Answer;
}

/** A change of an order that only the office can make. */
export interface OfficeChange {
  /** The user must agree first. */
  question?: Question;
  /** Tells whether the office has taken it, or why it is not done. Nothing when the office did not say. */
  send: (orderUUID: string) => Promise<Outcome | undefined>;
  /** What the user reads then. */
  success: string;
}

const agreesTo = ({ title, message, yes, no }: Question) =>
  ask(title, message, [{ ...yes, agrees: true }, no]);

/** Sends what waits to be sent, so that the office changes the order as the user knows it. */
const bringToOffice =
  (orderUUID: string): AppThunk<Promise<boolean>> =>
  async (dispatch) => {
    const isThere = async () => (await holderOfEdit(orderUUID)) === 'office';
    if (await isThere()) return true;
    // the running sync pushes the change
    if (syncDatabase.mutex) return false;
    await syncDatabase
      .refresh(dispatch, async (signal) => {
        if (!(await syncDatabase.syncLocalToLive(signal))) throw new Error('Changes are left on the phone');
      })
      .catch((error) => logError(`error occurred in bringToOffice: ${error}`));
    if (await isThere()) return true;
    return (await dispatch(settleHeldChanges(orderUUID))) && isThere();
  };

/**
 * Changes an order at the office, then on the phone and on the screens. The loader is gone when it ends. Without
 * an order nothing happens.
 */
export const changeAtOffice =
  (name: string, orderUUID: string | undefined, change: OfficeChange): AppThunk<Promise<Outcome>> =>
  async (dispatch) => {
    if (!orderUUID || !dispatch(mayEditInspections())) return notDone();
    if (!isOnline()) return notDone(NO_CONNECTION);
    return oneAtATime(`${name} ${orderUUID}`, async () => {
      if (change.question && !(await agreesTo(change.question))) return notDone();
      const work = async () => {
        if (!(await dispatch(bringToOffice(orderUUID)))) {
          const waiting = (await readHeldChanges(orderUUID))?.waiting;
          return notDone(waiting ? reasonOf(waiting) : MUST_SYNC_FIRST);
        }
        const outcome = await change.send(orderUUID).catch((error) => {
          logError(`error occurred in ${name}: ${error}`);
          return undefined;
        });
        if (outcome?.success === false) {
          logError(`${name}: order ${orderUUID} was not changed`);
          return outcome;
        }
        // also without an answer of the office's own: the order may be changed all the same
        await dispatch(refreshOrder(orderUUID));
        return outcome ? done(change.success) : noAnswer(UNSURE);
      };
      return dispatch(underLoader(work));
    });
  };
