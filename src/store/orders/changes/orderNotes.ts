import { duringSession, type Session } from '@/database/sessionWork';
import { fetchOrderNoteByOrderId, updateOrderNote } from '@/database/tables/orders/orderNoteTable';
import { fetchOrderById } from '@/database/tables/orders/orderTable';
import { displayLoader } from '@/foundation/actions';
import { logError } from '@/foundation/logger';
import { oneAtATime } from '@/foundation/oneAtATime';
import { getUserIntId } from '@/foundation/storage/sessionGetters';
import type { InspectionNote } from '@/orders/details/inspectionDetail';
import { done, MUST_SYNC_FIRST, notDone, type Outcome } from '@/orders/outcome';
import { officeOrderId, type ShownOrder } from '@/orders/requests/officeOrderId';
import { addNoteService, editNoteService } from '@/orders/requests/orderNoteRequests';
import { showChangedOrder } from '@/store/orders/refreshOrder';
import type { AppThunk } from '@/store/thunks';
import { refreshOrderNotes } from '@/sync/refreshes';

const FAILED = 'Error while adding note';

export interface NewNote {
  text: string;
  /** Who gets it by e-mail. */
  owner: boolean;
  inspector: boolean;
  manager: boolean;
}

/** Runs under the loader, once at a time; whatever fails ends in the usual words. */
const noteChange =
  (what: string, change: (session: Session) => Promise<Outcome>): AppThunk<Promise<Outcome>> =>
  (dispatch) =>
    oneAtATime(what, async () => {
      dispatch(displayLoader(true));
      try {
        return await duringSession(change);
      } catch (error) {
        logError(`Error while updating note ${error}`);
        return notDone(FAILED);
      } finally {
        dispatch(displayLoader(false));
      }
    });

/** Adds a note at the office, which e-mails it, then shows it in the order. An empty text adds nothing. */
export const addNote =
  ({ id, orderId: shown }: ShownOrder, note: NewNote): AppThunk<Promise<Outcome>> =>
  async (dispatch) => {
    if (!note.text) return notDone();
    return dispatch(
      noteChange(`addNote ${id} ${note.text}`, async () => {
        if ((await fetchOrderById(id)).length === 0) return notDone('Incorrect orderId');
        const orderId = await officeOrderId(id, shown);
        if (!orderId) return notDone(MUST_SYNC_FIRST);
        const known = new Set((await fetchOrderNoteByOrderId(orderId)).map(({ intId }) => intId));
        const { text, owner, inspector, manager } = note;
        const answer = await addNoteService(text, orderId, owner, inspector, manager);
        if (answer && answer.status?.toLowerCase() !== 'success') return notDone(FAILED);

        await dispatch(
          showChangedOrder(id, () =>
            refreshOrderNotes(orderId, dispatch).catch((error) => logError(`refreshOrderNotes: ${error}`)),
          ),
        );
        // when the answer was lost, the note may be there all the same: a second one would be sent out again
        const userIntId = await getUserIntId();
        const isAdded = async () =>
          (await fetchOrderNoteByOrderId(orderId)).some(
            (row) => !known.has(row.intId) && row.text === text && row.ownerId === userIntId,
          );
        return answer || (await isAdded()) ? done('Note Added Successfully') : notDone(FAILED);
      }),
    );
  };

/** Changes the text of a note at the office, then in the order. */
export const updateNote =
  (
    { id, orderId: shown }: ShownOrder,
    { intId }: Pick<InspectionNote, 'intId'>,
    text: string,
  ): AppThunk<Promise<Outcome>> =>
  (dispatch) =>
    dispatch(
      noteChange(`updateNote ${intId} ${text}`, async ({ write }) => {
        const answer = await editNoteService({ intId, text });
        if (!answer?.intId) return notDone(FAILED);
        const orderId = (await officeOrderId(id, shown)) ?? 0;
        const store = () =>
          write(async (tx) => {
            const notes = await fetchOrderNoteByOrderId(orderId, tx);
            for (const note of notes) if (note.intId === intId) await updateOrderNote({ ...note, text }, tx);
          });
        await dispatch(showChangedOrder(id, store));
        return done();
      }),
    );
