import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { logError, logInfo } from '@/foundation/logger';
import * as biometric from '@/session/biometricLogIn';
import { introduceUser } from '@/session/introduceUser';
import { ownerOfLocalCopy } from '@/session/localCopy';
import type { OfficeUser, TokenReply } from '@/session/records';
import { fetchUser, markInstall, storeLogIn, storeTokens, storeUser } from '@/session/storedSession';
import { requestTokens, type TokenRequest } from '@/session/tokenRequests';
import { fetchHomeData } from '@/store/calendar/nextAppointment';
import { onLogin, onSelectCk, onUser } from '@/store/slices';
import type { AppThunk } from '@/store/thunks';
import * as reference from './referenceData';
import { takeOverLocalCopy } from './takeOverLocalCopy';

/** How a log-in ended. "withdrawn": the user rather keeps the unsent changes of another company. */
export type SignInOutcome = 'signedIn' | 'refused' | 'failed' | 'withdrawn';

/** Opens the session: from here on the app shows the signed-in screens. */
const begin =
  (companyKey: string, user: OfficeUser, tokens: TokenReply): AppThunk =>
  (dispatch) => {
    dispatch(onSelectCk(companyKey));
    dispatch(onUser(user));
    dispatch(onLogin(tokens));
    logInfo('Successfully logged in', `${companyKey}/${dayjs().format(DATETIME_FORMAT)}`);
  };

/** What the first screens need; the rest arrives while the user looks at them. */
const loadCompany = (): AppThunk<Promise<unknown>> => (dispatch) => {
  void fetchHomeData(dispatch);
  void dispatch(reference.fetchSettings());
  void dispatch(reference.fetchRadonUserDetails());
  return Promise.all([
    dispatch(reference.getUserPrivileges()),
    dispatch(reference.fetchTitleCompanyList()),
    dispatch(reference.fetchOptionListValues()),
  ]);
};

const trySignIn =
  (request: TokenRequest, forBiometrics: boolean): AppThunk<Promise<SignInOutcome>> =>
  async (dispatch) => {
    const { ck } = request;
    const username = 'email' in request ? request.email : request.username;
    await markInstall();
    const reply = await requestTokens(request);
    if (reply && !reply.access_token) return 'refused';
    if (!reply?.access_token || !reply.refresh_token) return 'failed';
    if (!(await dispatch(takeOverLocalCopy(ck)))) return 'withdrawn';

    const tokens = { accessToken: reply.access_token, refreshToken: reply.refresh_token };
    storeTokens(tokens);
    await storeLogIn(ck, username);
    const [user] = await Promise.all([fetchUser(), dispatch(reference.fetchUserList())]);
    await storeUser(user);
    await biometric.saveUser(ck, username, user);
    if (forBiometrics) await biometric.saveLogIn({ ...tokens, companyKey: ck, userName: username });
    introduceUser({ id: user.id ?? '', username, companyKey: ck });

    await dispatch(loadCompany());
    dispatch(begin(ck, user, { ...reply, username }));
    return 'signedIn';
  };

/**
 * Every log-in that asks the service. `forBiometrics` keeps what the next one needs to go without a password.
 */
export const signIn =
  (request: TokenRequest, forBiometrics = false): AppThunk<Promise<SignInOutcome>> =>
  async (dispatch) => {
    const outcome = await dispatch(trySignIn(request, forBiometrics)).catch((error): SignInOutcome => {
      logError(`Error in signIn: ${error}`);
      return 'failed';
    });
    if (outcome === 'refused' || outcome === 'failed')
      logError(`${request.ck}/${dayjs().format(DATETIME_FORMAT)}`, 'Login failed');
    return outcome;
  };

const trySignInOffline =
  (companyKey: string): AppThunk<Promise<SignInOutcome>> =>
  async (dispatch) => {
    // the phone would show one company's orders to another's user, and mix their changes
    if ((await ownerOfLocalCopy()) !== companyKey) throw new Error('The phone holds no data of this company');
    const logIn = await biometric.readLogIn(companyKey);
    const user = await biometric.readUser(logIn);
    // they may be old: renewed with the first connection
    storeTokens(logIn, 0);
    await storeLogIn(companyKey, logIn.userName);
    await storeUser(user);
    dispatch(
      begin(companyKey, user, {
        token_type: '',
        access_token: logIn.accessToken,
        refresh_token: logIn.refreshToken,
        expires_in: '',
        username: logIn.userName,
      }),
    );
    return 'signedIn';
  };

/** The log-in of a user whom the device has recognised; without a connection it opens what the phone holds. */
export const signInWithBiometrics =
  (companyKey: string, online: boolean): AppThunk<Promise<SignInOutcome>> =>
  async (dispatch) => {
    try {
      if (!online) return await dispatch(trySignInOffline(companyKey));
      const { userName, refreshToken } = await biometric.readLogIn(companyKey);
      return await dispatch(signIn({ ck: companyKey, username: userName, refresh_token: refreshToken }));
    } catch (error) {
      logError(`Error in signInWithBiometrics: ${error}`);
      return 'failed';
    }
  };
