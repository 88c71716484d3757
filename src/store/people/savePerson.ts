import { storeSavedPerson } from '@/database/queries/savedPerson';
import { duringSession, type Session } from '@/database/sessionWork';
import { AGENTS_FILTER, CLIENTS_FILTER } from '@/foundation/constants/appConstants';
import { isOnline } from '@/foundation/isOnline';
import { logError } from '@/foundation/logger';
import { OfficeRequestError } from '@/foundation/office/apiClient';
import { renewPerson } from '@/orders/offline/sharedPeople';
import { done, NO_CONNECTION, noAnswer, notDone, type Outcome, TRY_AGAIN } from '@/orders/outcome';
import { lookAtOffice } from '@/orders/requests/lookAtOffice';
import * as requests from '@/people/personRequests';
import { type PersonBody, type PersonData, type PersonValues, valuesOf } from '@/people/personValues';
import { fetchAgentsList, fetchClientsList } from '@/store/session/referenceData';
import { saveFastSearchFilter } from '@/store/slices';
import type { AppThunk } from '@/store/thunks';
import { onceUnderLoader } from '@/store/underLoader';

const kinds = {
  agent: {
    create: requests.createAgent,
    update: requests.updateAgent,
    loadList: fetchAgentsList,
    filter: AGENTS_FILTER,
  },
  client: {
    create: requests.createClient,
    update: requests.updateClient,
    loadList: fetchClientsList,
    filter: CLIENTS_FILTER,
  },
};

interface SaveOutcome extends Outcome {
  /** As the office has stored it. */
  person?: requests.PersonRecord;
}

/** The People tab loads its lists again whenever a filter is saved. */
const reloadPeopleTab =
  (kind: requests.PersonKind): AppThunk =>
  (dispatch, getState) => {
    const type = kinds[kind].filter;
    dispatch(
      saveFastSearchFilter({ type, data: { ...getState().fastSearchFilter.fastSearchFilter[type]! } }),
    );
  };

const reasonOf = (answer: requests.PersonAnswer | null): string =>
  [answer?.error, answer?.errors]
    .flat()
    .filter((reason) => reason && typeof reason === 'string')
    .join('\n') || TRY_AGAIN;

/** A gateway's 502 to 504 and an unreadable 200 do not tell what the office has done. */
const isUnanswered = (error: unknown) =>
  error instanceof OfficeRequestError && (!error.status || error.status === 200 || error.status >= 502);

/** Once at a time and under the loader. `unanswered` is what the user reads when no answer comes. */
const atOffice =
  (
    what: string,
    send: (session: Session) => Promise<SaveOutcome>,
    unanswered?: () => Outcome,
  ): AppThunk<Promise<SaveOutcome>> =>
  async (dispatch) => {
    if (!isOnline()) return notDone(NO_CONNECTION);
    const work = async () => {
      try {
        return await duringSession(send);
      } catch (error) {
        if (isUnanswered(error)) return (unanswered ?? noAnswer)();
        return notDone(isOnline() ? TRY_AGAIN : NO_CONNECTION);
      }
    };
    return dispatch(onceUnderLoader(what, work));
  };

function differences(after: PersonValues, before?: PersonValues): Partial<PersonValues> {
  return Object.fromEntries(
    Object.entries(after).filter(([key, value]) => value !== before?.[key as keyof PersonValues]),
  );
}

/**
 * Stores a person at the office (a new one when the body has no id) and then on the phone, whose row the next
 * order is made from. With `loaded`, the record that was edited, only what differs from it is written there.
 */
export const savePerson =
  (kind: requests.PersonKind, body: PersonBody, loaded?: PersonData): AppThunk<Promise<SaveOutcome>> =>
  (dispatch) => {
    const { create, update, loadList } = kinds[kind];
    const isNew = !body.id;
    const send = async ({ write }: Session) => {
      const answer = await (isNew ? create : update)(body);
      if (!answer?.id) return notDone(reasonOf(answer));
      const person = { ...body, ...answer, id: answer.id };
      const changes = differences(valuesOf(person), loaded && valuesOf(loaded));
      // The save has succeeded either way: the next sync brings the row.
      await storeSavedPerson(kind, person.id, changes, isNew, write)
        .then(() => write((tx) => renewPerson(person.id, changes, tx, { isAtOffice: true })))
        .catch((error) => logError(`in savePerson: ${error}`));
      void dispatch(loadList());
      dispatch(reloadPeopleTab(kind));
      return { ...done(), person };
    };
    const mayExist = () => {
      dispatch(reloadPeopleTab(kind));
      return noAnswer(
        `The office did not answer. The ${kind} may exist now: please check before you save again.`,
      );
    };
    return dispatch(atOffice(`save ${kind} ${body.id}`, send, isNew ? mayExist : undefined));
  };

/** The phone's row stays until the next sync: stored orders may name the agent. */
export const removeAgent =
  (agentUUID: string): AppThunk<Promise<Outcome>> =>
  (dispatch) =>
    dispatch(
      atOffice(`delete agent ${agentUUID}`, async () => {
        const answer = await requests
          .deleteAgent(agentUUID)
          .catch((error) => (isUnanswered(error) ? null : Promise.reject(error)));
        if (answer?.error || answer?.errors) return notDone(reasonOf(answer));
        // Any other answer says nothing: it may be lost or empty, or a gateway may have given it.
        const look = await lookAtOffice('agent', agentUUID);
        if (look.is !== 'gone') return look.is === 'there' ? notDone(TRY_AGAIN) : noAnswer();
        dispatch(reloadPeopleTab('agent'));
        return done();
      }),
    );
