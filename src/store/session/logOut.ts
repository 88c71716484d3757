import { displayLoader } from '@/foundation/actions';
import { ON_LOGOUT } from '@/foundation/constants/actionTypes';
import { renewTokens } from '@/session/renewTokens';
import { tellThatSessionEnds } from '@/session/tellThatSessionEnds';
import type { AppThunk } from '@/store/thunks';

export const forcedLogOutUserFromApp = (): AppThunk => (dispatch) => {
  dispatch(displayLoader(false));
  dispatch({ type: ON_LOGOUT, payload: {} });
};

/** Renews the tokens when they are due. A session that the office no longer accepts ends, after a word to the user. */
export const validateExpireToken = (): AppThunk<Promise<void>> => async (dispatch) => {
  const state = await renewTokens();
  if (state === 'broken') dispatch(forcedLogOutUserFromApp());
  if (state === 'expired')
    tellThatSessionEnds('Expire', 'Session has expired, please re login.', () =>
      dispatch(forcedLogOutUserFromApp()),
    );
};
