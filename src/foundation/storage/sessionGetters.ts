import { getData } from './keyValueStorage';
import {
  COMPANY_CURRENCY_LABEL,
  COMPANY_KEY,
  OFFICE_ID,
  QAV_API_ACCESS_TOKEN_KEY,
  QAV_API_REFRESH_TOKEN_KEY,
  USER_ID,
  USER_ID_INT,
} from './storageKeys';

const finder = (key: string) => async () => (await getData(key)) ?? undefined;

const getter = (key: string, complaint: string) => async () => {
  const text = await getData(key);
  if (!text) throw new Error(complaint);
  return text;
};

// For callers that must not fail before the sign-in.
export const findCompanyKey = finder(COMPANY_KEY);
export const findUserId = finder(USER_ID);

export const getCompanyKey = getter(COMPANY_KEY, 'No company key defined ');
export const getUserId = getter(USER_ID, 'No user id defined');
export const getOfficeId = getter(OFFICE_ID, 'No office id defined ');
export const getAccessToken = getter(QAV_API_ACCESS_TOKEN_KEY, 'No access token available ');
export const getRefreshToken = getter(QAV_API_REFRESH_TOKEN_KEY, 'No refresh token available ');

export async function getUserIntId(): Promise<number> {
  const text = await getData(USER_ID_INT);
  if (text === null) throw new Error('No user int id defined');
  return Number.parseInt(text, 10);
}

/** The sign of the company's currency. */
export const getCurrencyLabel = async (): Promise<string> => (await getData(COMPANY_CURRENCY_LABEL)) || '$';
