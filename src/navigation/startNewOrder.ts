import { displayLoader } from '@/foundation/actions';
import { oneAtATime } from '@/foundation/oneAtATime';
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
