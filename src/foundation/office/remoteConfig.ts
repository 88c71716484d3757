import { remoteSettings } from '@/platform/remoteSettings';
import { settings } from '@/platform/settings';

const DEFAULTS = {
  API_DOMAIN: '',
  AUTH_DOMAIN: '',
  RETAIL_DOMAIN: '',
  FIND_QAV_DOMAIN: '',
  FAQS_URL: '',
  MAPBOX_TOKEN: '',
  FIND_QAV_API_KEY: '',
  QAV_API_ACCESS_TOKEN_KEY: '',
  UXCAM_KEY: '',
  PRIVACY_DATE: 0,
  QAV_LOGO: '',
  FREE_TRIAL_URL: '',
  CONTACT_US_URL: '',
  TERMS_AND_CONDITIONS_URL: '',
  PRIVACY_POLICY_URL: '',
  INFO_LOGGING: false,
  QA_FEEDBACK_SUPPRESSION_DURATION: 2,
  FEEDBACK_SUPPRESSION_DURATION: 30,
};

/** Installs the defaults, then fetches the remote values. A failed fetch rejects; what was known stays readable. */
export async function initializeFirebaseConfig(): Promise<void> {
  await remoteSettings.setDefaults(DEFAULTS);
  await remoteSettings.fetchAndActivate();
}

/** The value that holds right now, as text; "" when nobody has set one. */
export const getConfigFromFirebase = (key: string): string => remoteSettings.text(key);

const reader = (key: string) => () => getConfigFromFirebase(key);

export const getAuthDomain = reader('AUTH_DOMAIN');
export const getFindQavDomain = reader('FIND_QAV_DOMAIN');
export const getFindQavApiKey = reader('FIND_QAV_API_KEY');
export const getFaqUrl = reader('FAQS_URL');
export const getFeedbackUrl = reader('FEEDBACK_URL');
export const getMapboxToken = reader('MAPBOX_TOKEN');
export const getFreeTrialUrl = reader('FREE_TRIAL_URL');
export const getRetailSupportUrl = reader('CONTACT_US_URL');
export const getRetailTermsAndConditionsUrl = reader('TERMS_AND_CONDITIONS_URL');
export const getRetailPrivacyPolicyUrl = reader('PRIVACY_POLICY_URL');
/** "true" sends information lines to the log service. */
export const IsInfoLoggingEnabled = reader('INFO_LOGGING');
/** Address of the logo on the launch screen. */
export const getQavTmLogo = reader('QAV_LOGO');

/** In milliseconds since 1970; not a number when the setting holds none. */
export const getPrivacyDate = (): number => Number.parseInt(getConfigFromFirebase('PRIVACY_DATE').trim(), 10);

function isTestCompany(companyKey: string): boolean {
  const key = companyKey.toLowerCase();
  return key.endsWith('-test') || (key !== '' && key === settings.secondTestCompany.toLowerCase());
}

const readerByCompany = (key: string) => (companyKey: string) =>
  getConfigFromFirebase(isTestCompany(companyKey) ? `QA_${key}` : key);

/** Scheme and host of the office service. */
export const getApiDomain = readerByCompany('API_DOMAIN');
/** Days between two review prompts. */
export const getFeedbackSuppressionDuration = readerByCompany('FEEDBACK_SUPPRESSION_DURATION');

export const getForgotPasswordUrl = (companyKey: string): string =>
  `${getApiDomain(companyKey)}/${companyKey}/welcome/password?renderWebView=1`;
