import { displayLoader } from '@/foundation/actions';
import { oneAtATime } from '@/foundation/oneAtATime';
import { createAncillaryClear, editOrderClear } from '@/store/orders/draftSlices';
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
    dispatch(createAncillaryClear());
    dispatch(editOrderClear());
    void dispatch(fetchOptionListValues());
    void dispatch(fetchTitleCompanyList());
    moveTo(navigation, route);
  };
