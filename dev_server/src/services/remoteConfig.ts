import type { Service } from '../contract.ts';
import { json } from './answers.ts';
import { logAccess } from './logs.ts';

/** The keys that the app sends to the look-up and the report-writer service. */
export const lookupKey = 'local-lookup-key';
export const parentCompanyToken = '5e1f7c0a-3d52-4b8e-9a64-0c7d2b91e6f3';

export const remoteConfig: Service = {
  name: 'remote-config',
  handle: (_request, _path, { base }) =>
    json({
      API_DOMAIN: `${base}/office`,
      QA_API_DOMAIN: `${base}/office`,
      AUTH_DOMAIN: `${base}/auth`,
      FIND_QAV_DOMAIN: `${base}/lookup`,
      FIND_QAV_API_KEY: lookupKey,
      RW_PRODUCTION: `${base}/rw/public/index.php/api/`,
      RW_parent_company_token: parentCompanyToken,
      MAPBOX_TOKEN: 'local-map-token',
      MY_COMPANY_CK_LIST: 'ALL',
      LOGROCKET_ENABLED_CK: '',
      INFO_LOGGING: false,
      LOGGER_ACCESS_KEY_ID: logAccess.id,
      LOGGER_SECRET_ACCESS_KEY: logAccess.secret,
      live_update_interval: 10,
      screen_timeout: 30,
      FEEDBACK_SUPPRESSION_DURATION: 30,
      QA_FEEDBACK_SUPPRESSION_DURATION: 2,
      PRIVACY_DATE: Date.UTC(2024, 0, 1),
      QAV_LOGO: `${base}/pages/logo.png`,
      FAQS_URL: `${base}/pages/help`,
      FEEDBACK_URL: `${base}/pages/feedback`,
      FREE_TRIAL_URL: `${base}/pages/trial`,
      CONTACT_US_URL: `${base}/pages/contact`,
      TERMS_AND_CONDITIONS_URL: `${base}/pages/terms`,
      PRIVACY_POLICY_URL: `${base}/pages/privacy`,
      RETAIL_DOMAIN: '',
      UXCAM_KEY: '',
      QAV_API_ACCESS_TOKEN_KEY: '',
    }),
};
