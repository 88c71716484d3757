import { useEffect, useRef, useState } from 'react';
import { displayLoader } from '@/foundation/actions';
import { addAnalytics } from '@/foundation/analytics';
import { RESET_STORE } from '@/foundation/constants/actionTypes';
import * as texts from '@/foundation/constants/texts';
import { logError, logInfo } from '@/foundation/logger';
import { getForgotPasswordUrl } from '@/foundation/office/remoteConfig';
import { setData } from '@/foundation/storage/keyValueStorage';
import { COMPANY_KEY } from '@/foundation/storage/storageKeys';
import { network } from '@/platform/network';
import { signIn as provider } from '@/platform/signIn';
import { hasLogIn } from '@/session/biometricLogIn';
import { useAppDispatch, useCompanyKeys } from '@/store/selectors';
import { type SignInOutcome, signIn, signInWithBiometrics } from '@/store/session/signIn';
import type { AppThunk } from '@/store/thunks';
import { isRecognised } from './isRecognised';
import { openPage } from './openPage';

/** The messages under the fields. An empty one only marks its field. */
interface Complaints {
  username?: string;
  password?: string;
  general?: string;
}

const bothFields = { username: '', password: '' };

function findEmptyFields(username: string, password: string, forBiometrics: boolean): Complaints {
  const [noName, noPassword] = forBiometrics
    ? [texts.EMPTY_USER_NAME_BIOMETRIC_ERROR, texts.EMPTY_PASSWORD_BIOMETRIC_ERROR]
    : [texts.EMPTY_USER_NAME_ERROR, texts.EMPTY_PASSWORD_ERROR];
  return { ...(!username && { username: noName }), ...(!password && { password: noPassword }) };
}

const isOnline = async () => (network.current().reachable ?? (await network.query()).reachable) === true;

/** The ways to log in. After a success the navigator replaces this screen with the signed-in ones. */
export function useLogIn() {
  const dispatch = useAppDispatch();
  const { available } = useCompanyKeys();
  const onlyKey = available.length === 1 ? available[0] : undefined;
  const [picked, setPicked] = useState('');
  const companyKey = onlyKey ?? picked;
  const [username, setUsername] = useState('');
  const [password, setPassword] = useState('');
  const [complaints, setComplaints] = useState<Complaints>({});
  const [hasBiometrics, setHasBiometrics] = useState(false);
  // set by "Enable biometric login"; later attempts keep it
  const wantsBiometrics = useRef(false);

  useEffect(() => addAnalytics('login_screen_load', { test_param: 'test_data' }), []);
  useEffect(() => {
    if (onlyKey) hasLogIn(onlyKey).then(setHasBiometrics, logKeychainFailure);
  }, [onlyKey]);

  const attempt = async (logIn: AppThunk<Promise<SignInOutcome>>, refusal?: string) => {
    setComplaints({});
    dispatch(displayLoader(true));
    const outcome = await dispatch(logIn).finally(() => dispatch(displayLoader(false)));
    if (outcome === 'failed') setComplaints({ general: texts.FAILED_TO_LOG_IN });
    if (outcome === 'refused') setComplaints({ ...bothFields, general: refusal });
  };

  /**
   * Of several companies one must be picked first: without a key the office refuses even the right password, and has no
   * page for a forgotten one.
   */
  const askForCompany = () => setComplaints({ general: texts.INVALID_COMPANY_KEY_ERROR });

  const logInWithPassword = async (forBiometrics: boolean) => {
    if (!companyKey) return askForCompany();
    const empty = findEmptyFields(username, password, forBiometrics);
    if (Object.keys(empty).length > 0) return setComplaints(empty);
    if (forBiometrics) wantsBiometrics.current = true;
    const request = { ck: companyKey, username, password };
    await attempt(signIn(request, wantsBiometrics.current), texts.INVALID_LOGIN_CRED_ERROR);
  };

  const logInWithBiometrics = async (key: string) => {
    try {
      if (await isRecognised()) await attempt(signInWithBiometrics(key, await isOnline()));
    } catch (error) {
      logKeychainFailure(error);
      setComplaints({ general: texts.FAILED_TO_LOG_IN });
    }
  };

  const logInWithGoogle = async () => {
    if (!companyKey) return askForCompany();
    const found = await provider.google();
    if (found.kind !== 'ok') logInfo(found.kind, 'Google sign-in');
    // a cancelled sign-in is sent without a token: the service refuses it, and the refusal is shown
    const { email, idToken } = found.kind === 'ok' ? found : { email: '', idToken: '' };
    await attempt(signIn({ ck: companyKey, email, id_token: idToken }), texts.INVALID_SSO_LOGIN_CRED_ERROR);
  };

  const pickCompany = async (key: string) => {
    setPicked(key);
    setComplaints({});
    setData(COMPANY_KEY, key);
    const isSetUp = await hasLogIn(key).catch(logKeychainFailure);
    if (isSetUp) await logInWithBiometrics(key);
  };

  return {
    companyKeys: available,
    companyKey,
    username,
    password,
    complaints,
    /** If false, the button offers to set it up. */
    offersBiometrics: Boolean(onlyKey) && hasBiometrics,
    onPickCompany: (key: string) => void pickCompany(key),
    onChangeUsername: (text: string) => {
      setUsername(text.trim());
      setComplaints(({ username: _, ...others }) => others);
    },
    onChangePassword: (text: string) => {
      setPassword(text);
      setComplaints(({ password: _, ...others }) => others);
    },
    onLogIn: () => void logInWithPassword(false),
    onGoogle: () => void logInWithGoogle(),
    onBiometrics: () => void logInWithBiometrics(companyKey),
    onEnableBiometrics: () => void logInWithPassword(true),
    onForgotPassword: () => (companyKey ? openPage(getForgotPasswordUrl(companyKey)) : askForCompany()),
    /** An empty store shows the search for the company key again. */
    onOtherEmail: () => void dispatch({ type: RESET_STORE }),
  };
}

const logKeychainFailure = (error: unknown) => {
  logError(`Keychain couldn't be accessed! ${error}`);
  return false;
};
