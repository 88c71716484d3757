/** Texts that several screens show alike. */

// Launch screen
export const FIND_YOUR_COMPANY_KEY_TITLE = 'Find Your Company Key' as const;
export const FIND_YOUR_COMPANY_KEY_DESCRIPTION = 'Enter your email to find your Company Key.' as const;
export const EMAIL_ADDRESS_REQUIRED_ERROR_MESSAGE = 'Email address is required.' as const;
export const INVALID_EMAIL_ADDRESS_ERROR_MESSAGE = 'Please enter a valid email address.' as const;
export const DONT_HAVE_AN_ACCOUNT_TEXT = "Don't have an account?" as const;
export const SIGN_UP = 'Sign up' as const;

// Log-in screen
export const LOG_IN_TEXT = 'Log in' as const;
export const FORGOT_PASSWORD_TEXT = 'Forgot Password?' as const;
export const USE_A_DIFFERENT_EMAIL_TEXT = 'Use a different email' as const;
export const INVALID_COMPANY_KEY_ERROR = 'Invalid company key.' as const;
export const EMPTY_USER_NAME_ERROR = 'Username is required.' as const;
export const EMPTY_PASSWORD_ERROR = 'Password is required.' as const;
export const EMPTY_USER_NAME_BIOMETRIC_ERROR = 'Username is required to enable biometric.' as const;
export const EMPTY_PASSWORD_BIOMETRIC_ERROR = 'Password is required to enable biometric.' as const;
export const INVALID_LOGIN_CRED_ERROR = 'Please enter valid login credentials.' as const;
export const INVALID_SSO_LOGIN_CRED_ERROR =
  'Please use correct SSO login which is already exist in QAV.' as const;
export const FAILED_TO_LOG_IN = 'Failed to log in, please try again later.' as const;

// Order flows and contacts
export const COMPANY_NAME_REQUIRED_ERROR_MESSAGE = 'Company name is required.' as const;
export const SelectDatePlaceHolder = 'Select a date' as const;
export const REQUIRED_FIELDS = 'All fields are required' as const;
export const NAME_REQUIRED_FIELDS = 'First and last name required' as const;
export const CLIENT_SMS_OPT_OUT_WARNING =
  "Selecting 'No' will prevent you from sending agreements and payment links from the app." as const;
export const AGENT_SMS_OPT_OUT_WARNING =
  "Selecting 'No' will prevent you from sending RED links from the app." as const;
export const AGENT_SMS_OPTED_OUT_WARNING =
  'Agent not opted in for receiving text messages,\nplease check agent settings.' as const;
export const SMS_FAILURE_MESSAGE =
  'Failed to send text message.\nPlease try again later and check if mobile number is valid.' as const;
export const TEXT_MAY_BE_SENT =
  'The text message may have been sent. Please check before you try again.' as const;
export const NOT_APPLICABLE_STRING = 'N/A' as const;

export const TRY_AGAIN = 'Something went wrong. Please try again.';
export const NO_CONNECTION =
  'No internet connection. Make sure that Wi-Fi or mobile data is turned on, and then try again.';
