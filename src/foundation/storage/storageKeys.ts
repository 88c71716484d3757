/** The keys of the key-value store on the device. */

export const COMPANY_KEY = 'company_key' as const;
export const USER_NAME = 'user_name' as const;
export const USER_ID = 'user_id' as const;
export const USER_ID_INT = 'user_id_int' as const;
export const USER_IS_INSPECTOR = 'user_is_inspector' as const;
export const OFFICE_ID = 'office_id' as const;
export const QAV_API_ACCESS_TOKEN_KEY = 'qav_api_access_token' as const;
export const QAV_API_REFRESH_TOKEN_KEY = 'qav_api_refresh_token' as const;
export const QAV_API_ACCESS_TOKEN_RENEW_ON = 'qav_api_access_token_renew_on' as const;
export const LAST_LOGIN = 'last_Login' as const;
/** Whether the first sync after a log-in has ended: "start" or "completed". */
export const LOGIN_SYNC_COMPLETED = 'loginSyncCompleted' as const;
/** When the last sync ended. */
export const SYNC_DATE = 'syncDate' as const;
export const PREVIOUS_SYNC_COMPANY_KEY = 'previous_sync_company_key' as const;
export const NEW_APP_INSTALLED_OR_ALREADY_INSTALLED = 'isNewAppInstalledOrNot' as const;
export const EMAIL_ADDRESS_LAUNCH = 'email_address_launch' as const;
export const FCM_TOKEN_ASYNC_STORAGE = 'FCM_TOKEN_ASYNC_STORAGE' as const;
export const USER_PERMISSION_FOR_NOTIFICATION = 'USER_PERMISSION_FOR_NOTIFICATION' as const;
export const USE_CACHE_DATA = 'USE_CACHE_DATA' as const;
export const SYNC_FAILED = 'SYNC_FAILED' as const;
export const SYNC_FAILED_DATA = 'SYNC_FAILED_DATA' as const;
export const DBVERSION = 'DBVERSION' as const;
export const MAP_OR_CAL_VIEW_TOGGLE = 'mapOrCalViewToggle' as const;
export const IS_PAC_SERVICE_ADDED = 'isPacServiceAdded' as const;
export const PAY_AT_CLOSE_STATUS = 'pay_at_close_Status' as const;
export const PAY_AT_CLOSE_FEE = 'pay_at_close_fee' as const;
export const COMPANY_CURRENCY = 'COMPANY_CURRENCY' as const;
export const COMPANY_CURRENCY_LABEL = 'COMPANY_CURRENCY_LABEL' as const;
export const COMPANY_STATE_LABEL = 'COMPANY_STATE_LABEL' as const;
export const COMPANY_ZIP_LABEL = 'COMPANY_ZIP_LABEL' as const;
export const COMPANY_STATE_MAX_LENGTH = 'COMPANY_STATE_MAX_LENGTH' as const;
export const COMPANY_COUNTRY_CODE = 'COMPANY_COUNTRY_CODE' as const;
export const APP_FEEDBACK_ASYNC_STORAGE_NAME = 'appFeedbackStorageData' as const;
export const APP_FEEDBACK_START_APP_TIME = 'appFeedbackStartAppTime' as const;
export const APP_FEEDBACK_END_APP_TIME = 'appFeedbackEndAppTime' as const;
export const CLIENT_DATA = 'CLIENT_DATA' as const;
export const BUYER_AGENT_DATA = 'BUYER_AGENT_DATA' as const;
export const SELLER_AGENT_DATA = 'SELLER_AGENT_DATA' as const;
export const CLIENT_DATA_ORIGINAL_FORMAT = 'CLIENT_DATA_ORIGINAL_FORMAT' as const;
export const BUYER_AGENT_DATA_ORIGINAL_FORMAT = 'BUYER_AGENT_DATA_ORIGINAL_FORMAT' as const;
export const SELLER_AGENT_DATA_ORIGINAL_FORMAT = 'SELLER_AGENT_DATA_ORIGINAL_FORMAT' as const;

// Prefixes; the id of the order or event follows directly.
export const INSPECTION_DETAIL_STORAGE = 'inspectionDetailStorage' as const;
export const RADON_DETAIL_STORAGE = 'radonDetailStorage' as const;
export const EVENT_DETAIL_STORAGE = 'eventDetailStorage' as const;

/** The saved custom lists of the Inspections tab, of all users. A log-out leaves them. */
export const INSPECTION_SEARCH_CUSTOM_LIST = 'inspectionSearchCustomList' as const;

/** What the store keeps between starts; it holds the session's tokens. */
export const PERSISTED_STATE = 'persist:root' as const;
