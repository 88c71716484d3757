/** The keys under which the create and edit flows keep the answers of their steps. */

// Inspection order
export const TYPE_OF_INSPECTION = 'TYPE_OF_INSPECTION' as const;
export const PROPERTY_INFO = 'PROPERTY_INFO' as const;
export const INSPECTION_INSPECTOR = 'INSPECTION_INSPECTOR' as const;
export const FOUNDATION_TYPE = 'FOUNDATION_TYPE' as const;
export const PROPERTY_ADDRESS = 'PROPERTY_ADDRESS' as const;
export const PROPERTY_ACCESS = 'PROPERTY_ACCESS' as const;
export const PACKAGES_AND_SERVICES = 'PACKAGES_AND_SERVICES' as const;
export const CUSTOMER_INFO = 'CUSTOMER_INFO' as const;
export const AGENT_INFO = 'AGENT_INFO' as const;
export const TYPE_OF_APPOINTMENT = 'TYPE_OF_APPOINTMENT' as const;
export const BOOK_INSPECTION_DURATION = 'BOOK_INSPECTION_DURATION' as const;
export const BOOK_INSPECTION_TIME = 'BOOK_INSPECTION_TIME' as const;
export const FEES = 'FEES' as const;
export const PAC_CLOSING_DATE = 'PAC_CLOSING_DATE' as const;
export const PAC_COMPANY = 'PAC_COMPANY' as const;
export const EDIT_SETTINGS = 'EDIT_SETTINGS' as const;

// Radon appointment
export const RADON_DROP_OFF = 'RADON_DROP_OFF' as const;
export const RADON_PICK_UP = 'RADON_PICK_UP' as const;

// Sample report
export const SEND_SAMPLE_REPORT_TEMPLATE = 'SEND_SAMPLE_REPORT_TEMPLATE' as const;
export const SEND_SAMPLE_REPORT_EMAIL = 'SEND_SAMPLE_REPORT_EMAIL' as const;

// Steps that only the bottom sheet of an order knows, and the caller that it names
export const APPOINTMENT_DATE_TIME = 'APPOINTMENT_DATE_TIME' as const;
export const INSPECTION_TYPE = 'INSPECTION_TYPE' as const;
/** Size, year and price alone; under `PROPERTY_INFO` the sheet edits everything about the property. */
export const PROPERTY_FIGURES = 'PROPERTY_FIGURES' as const;
export const BOTTOM_SHEET = 'BOTTOM_SHEET' as const;
