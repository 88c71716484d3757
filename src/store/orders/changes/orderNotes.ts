import { duringSession, type Session } from '@/database/sessionWork';
import { fetchOrderNoteByOrderId, updateOrderNote } from '@/database/tables/orders/orderNoteTable';
import { fetchOrderById } from '@/database/tables/orders/orderTable';
import { isOnline } from '@/foundation/isOnline';
import { logError } from '@/foundation/logger';
import { getUserIntId } from '@/foundation/storage/sessionGetters';
import type { InspectionNote } from '@/orders/details/inspectionDetail';
import { done, MUST_SYNC_FIRST, NO_CONNECTION, noAnswer, notDone, type Outcome } from '@/orders/outcome';
import { isRefusal } from '@/orders/requests/acceptedAnswer';
import { officeOrderId, type ShownOrder } from '@/orders/requests/officeOrderId';
import { addNoteService, editNoteService, fetchNotesOfOrder } from '@/orders/requests/orderNoteRequests';
import { showChangedOrder } from '@/store/orders/refreshOrder';
import { create } from '@/store/resettableStores';
import type { AppThunk } from '@/store/thunks';
import { onceUnderLoader } from '@/store/underLoader';
import { refreshOrderNotes } from '@/sync/refreshes';

const FAILED = 'Error while adding note';
const MAY_BE_ADDED =
  'The office did not answer, so the note may have been added. It is safe to save it again: it will not be added twice.';
const UNREAD = 'The notes of this order could not be loaded, so nothing was sent. Please try again.';

export interface NewNote {
  text: string;
  /** Who gets it by e-mail. */
  owner: boolean;
  inspector: boolean;
  manager: boolean;
}

/** Runs under the loader, once at a time; whatever fails ends in the usual words. */
const noteChange = (
  what: string,
  change: (session: Session) => Promise<Outcome>,
): AppThunk<Promise<Outcome>> =>
  onceUnderLoader(what, async () => {
    try {
      return await duringSession(change);
    } catch (error) {
      logError(`Error while updating note ${error}`);
      return notDone(FAILED);
    }
  });

/** A note that was sent and may or may not be at the office, with the numbers of those before it. */
interface Doubt {
  text: string;
  known: ReadonlySet<number>;
}

/** By order UUID, outside the sheet: a reopened one knows of it. */
const useDoubts = create<{ doubts: Record<string, Doubt | undefined> }>(() => ({ doubts: {} }));
const setDoubt = (id: string, doubt?: Doubt) =>
  useDoubts.setState(({ doubts }) => ({ doubts: { ...doubts, [id]: doubt } }));

/**
 * Sends a note, unless an earlier press has added it and only the answer was lost: the office e-mails each one. It is
 * looked for in the office's list, since the phone's notes stay as they are while an edit of the order waits.
 */
const sendOnce =
  (id: string, orderId: number, { text, owner, inspector, manager }: NewNote): AppThunk<Promise<Outcome>> =>
  async (dispatch) => {
    const userIntId = await getUserIntId();
    const earlier = useDoubts.getState().doubts[id];
    const listed = await fetchNotesOfOrder(orderId);
    if (!listed) return notDone(UNREAD);
    const known = earlier?.text === text ? earlier.known : new Set(listed.map(({ intId }) => intId));
    const isIn = (notes: typeof listed) =>
      notes.some(
        (note) => !known.has(note.intId) && note.ownerId === userIntId && note.text?.trim() === text.trim(),
      );

    if (!isIn(listed)) {
      const answer = await addNoteService(text, orderId, owner, inspector, manager);
      const status = answer?.status?.toLowerCase();
      if (isRefusal(answer) || (status && status !== 'success')) return notDone(FAILED);
      const after = status ? undefined : await fetchNotesOfOrder(orderId);
      if (!status && !(after && isIn(after))) {
        setDoubt(id, { text, known });
        return after ? notDone(FAILED) : noAnswer(MAY_BE_ADDED);
      }
    }
    setDoubt(id);
    const refresh = () =>
      refreshOrderNotes(orderId, dispatch).catch((error) => logError(`refreshOrderNotes: ${error}`));
    await dispatch(showChangedOrder(id, refresh));
    return done('Note Added Successfully');
  };

/** Adds a note at the office, which e-mails it, then shows it in the order. An empty text adds nothing. */
export const addNote =
  ({ id, orderId: shown }: ShownOrder, note: NewNote): AppThunk<Promise<Outcome>> =>
  async (dispatch) => {
    if (!note.text) return notDone();
    if (!isOnline()) return notDone(NO_CONNECTION);
    return dispatch(
      noteChange(`addNote ${id} ${note.text}`, async () => {
        if ((await fetchOrderById(id)).length === 0) return notDone('Incorrect orderId');
        const orderId = await officeOrderId(id, shown);
        return orderId ? dispatch(sendOnce(id, orderId, note)) : notDone(MUST_SYNC_FIRST);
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
