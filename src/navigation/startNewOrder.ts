import { displayLoader } from '@/foundation/actions';
import { CREATE_ANCILLARY, CREATE_OTHER_EVENT } from '@/foundation/constants/routeNames';
import { oneAtATime } from '@/foundation/oneAtATime';
import { discardDrafts } from '@/navigation/leaving/discardDrafts';
import { createOtherEvent } from '@/store/orders/drafts/draftSlices';
import {
  fetchAgentsList,
  fetchClientsList,
  fetchOptionListValues,
  fetchSettings,
  fetchTitleCompanyList,
} from '@/store/session/referenceData';
import type { AppThunk } from '@/store/thunks';
import { moveTo, type Navigation } from './moves';

/** Loads what can be chosen for a new order, then opens the flow that asks for it. */
export const startNewOrder =
  (navigation: Navigation, route: string): AppThunk<Promise<void>> =>
  (dispatch) =>
    oneAtATime('startNewOrder', async () => {
      dispatch(displayLoader(true));
      try {
        await dispatch(fetchSettings(false));
        void dispatch(fetchAgentsList());
        void dispatch(fetchClientsList());
        await Promise.all([dispatch(fetchOptionListValues()), dispatch(fetchTitleCompanyList())]);
      } finally {
        dispatch(displayLoader(false));
      }
      moveTo(navigation, route);
    });

/** Opens the flow at once: its lists are needed only some steps later. */
export const startAncillaryService =
  (navigation: Navigation, route: string): AppThunk =>
  (dispatch) => {
    dispatch(discardDrafts(CREATE_ANCILLARY));
    void dispatch(fetchOptionListValues());
    void dispatch(fetchTitleCompanyList());
    moveTo(navigation, route);
  };

/** A new event that was left by Back keeps its values. An edit does not, nor what an earlier flow has sent. */
export const startOtherEvent =
  (navigation: Navigation, route: string): AppThunk =>
  (dispatch, getState) => {
    if (getState().createOtherEvent.filledData.EDIT_SETTINGS.isEdit)
      dispatch(discardDrafts(CREATE_OTHER_EVENT));
    dispatch(createOtherEvent({ orderStep: 'SENT', data: {} }));
    moveTo(navigation, route);
  };
