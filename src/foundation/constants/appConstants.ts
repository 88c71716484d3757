export const WEEK_RANGE_NAMES = {
  TWO_WEEKS_AGO: 'TwoWeeksAgo',
  LAST_WEEK: 'LastWeek',
  THIS_WEEK: 'ThisWeek',
  NEXT_WEEK: 'NextWeek',
} as const;

// Caches, each also the action that stores an entry
export const CACHE_INSPECTION = 'CACHE_INSPECTION' as const;
export const CACHE_INSPECTION_PAC = 'CACHE_INSPECTION_PAC' as const;
export const CACHE_OTHER_EVENT = 'CACHE_OTHER_EVENT' as const;
export const CACHE_RADON = 'CACHE_RADON' as const;
export const CACHE_CALENDAR_EVENTS = 'CACHE_CALENDAR_EVENTS' as const;

// Actions that remove entries of a cache
export const CACHE_INSPECTION_DELETE = 'CACHE_INSPECTION_DELETE' as const;
export const CACHE_INSPECTION_PAC_DELETE = 'CACHE_INSPECTION_PAC_DELETE' as const;
export const CACHE_OTHER_EVENT_DELETE = 'CACHE_OTHER_EVENT_DELETE' as const;
export const CACHE_RADON_DELETE = 'CACHE_RADON_DELETE' as const;
export const CACHE_CALENDAR_EVENTS_DELETE = 'CACHE_CALENDAR_EVENTS_DELETE' as const;

// What a new appointment consists of
export const INSPECTION_ONLY = { id: '1', title: 'Inspection Only' } as const;
export const INSPECTION_WITH_RADON = { id: '2', title: 'Inspection + Radon' } as const;
export const RADON_ONLY = { id: '3', title: 'Radon Only' } as const;

// Kinds of calendar entries
export const SCHEDULED_INSPECTION = 'SCHEDULED_INSPECTION' as const;
export const UNSCHEDULED_INSPECTION = 'UNSCHEDULED_INSPECTION' as const;
export const RADON = 'RADON' as const;
export const ANCILLARY_SERVICE = 'ANCILLARY_SERVICE' as const;
export const EVENT = 'EVENT' as const;

// Kinds of search results, beside RADON
export const INSPECTION = 'INSPECTION' as const;
export const ANCILLARY = 'ANCILLARY' as const;

// Kinds of people
export const BUYER_AGENT = 1 as const;
export const SELLER_AGENT = 2 as const;
export const CLIENT = 3 as const;

// What an edit of an other event changes: an event without a series, one event of a series, the whole series
export const EDIT_SINGLE_EVENT = 1 as const;
export const EDIT_SINGLE_EVENT_OF_SERIES = 2 as const;
export const EDIT_SERIES = 3 as const;

// Recurrence of an other event
export const NON_RECURRING = 'Non-Recurring' as const;

interface EventRecurrenceType {
  id: number;
  label: string;
  /** The step from one occurrence to the next. */
  duration?: { amount: number; unit: 'day' | 'month' | 'year' };
}

/** The first entry is the default. */
export const EVENT_RECURRENCE_TYPES: [EventRecurrenceType, ...EventRecurrenceType[]] = [
  { id: 0, label: NON_RECURRING },
  { id: 1, label: 'Daily', duration: { amount: 1, unit: 'day' } },
  { id: 2, label: 'Weekly', duration: { amount: 7, unit: 'day' } },
  { id: 3, label: 'Monthly', duration: { amount: 1, unit: 'month' } },
  { id: 4, label: 'Quarterly', duration: { amount: 3, unit: 'month' } },
  { id: 5, label: 'Yearly', duration: { amount: 1, unit: 'year' } },
];

// Point of contact of a radon appointment
export const RADON_OTHER_INFO_CUSTOMER = 1 as const;
export const RADON_OTHER_INFO_BUYER_AGENT = 2 as const;
export const RADON_OTHER_INFO_SELLER_AGENT = 3 as const;
export const RADON_OTHER_INFO_CONTACT = 4 as const;

export const POINT_OF_CONTACT_VALUES = [
  { id: RADON_OTHER_INFO_CUSTOMER, name: 'Customer' },
  { id: RADON_OTHER_INFO_BUYER_AGENT, name: "Buyer's Agent" },
  { id: RADON_OTHER_INFO_SELLER_AGENT, name: "Seller's Agent" },
  { id: RADON_OTHER_INFO_CONTACT, name: 'Other Contact' },
] as const;

// Names by which the office's radon appointment types are found
export const RADON_DROP_BEFORE_THE_INSPECTION = 'Radon Drop Before The Inspection' as const;
export const RADON_DROP_AT_THE_INSPECTION = 'Radon Drop @ The Inspection' as const;
export const RADON_PICKUP_AFTER_THE_INSPECTION = 'Radon Pickup After The Inspection' as const;
export const RADON_PICKUP_AT_THE_INSPECTION = 'Radon Pickup @ The Inspection' as const;

// Names of an order's access codes and conditions
export const ALARM_CODE_CONTROL = 'Alarm' as const;
export const LOCKBOX_CODE_CONTROL = 'Lockbox Code' as const;
export const GATE_CODE_CONTROL = 'Gate Code' as const;
export const OCCUPIED_CONTROL = 'Occupied' as const;
export const CLIENT_ATTENDING_CONTROL = 'Client Attending' as const;
export const UTILITY_CONTROL = 'Utilities On' as const;

// Names of the pay-at-close service and fee; the fee lists leave out the retired one
export const PAC_SERVICE_NAME = 'Pay at Close' as const;
export const PAC_FEE_NAME = 'Pay At Close Fee' as const;
export const OLD_PAC_SERVICE_NAME = 'Pay At Close-old' as const;
export const OLD_PAC_FEE_NAME = 'Pay At Close Fee-old' as const;

// Which amount of a suggested fee goes into the price box
export const DEFAULT_FEE = 'DefaultFee' as const;
export const SUM_FEE = 'SumFee' as const;
export const CALCULATED_FEE = 'CalculatedFee' as const;
export const SERVICE_FEE = 'ServiceFee' as const;

export const INSPECTION_SEARCH_TAB = { ME: 1, ALL: 2, CUSTOM: 3, SEARCH: 4 } as const;

// Views of an order's time clock
export const CLOCK_IN_VIEW = 1 as const;
export const BREAK_START_VIEW = 2 as const;
export const BREAK_STOP_VIEW = 3 as const;
export const CLOCK_OUT_VIEW = 4 as const;

// Kinds of time-clock rows
export const RECENT_CLOCKED_IN = 'RECENT_CLOCKED_IN' as const;
export const RECENT_CLOCKED_OUT = 'RECENT_CLOCKED_OUT' as const;
export const RECENT_LUNCH_IN = 'RECENT_LUNCH_IN' as const;
export const RECENT_LUNCH_OUT = 'RECENT_LUNCH_OUT' as const;
export const TIME_CLOCK_IN = 'TIME_CLOCK_IN' as const;
export const TIME_CLOCK_OUT = 'TIME_CLOCK_OUT' as const;
export const TIME_CLOCK_LUNCH_IN = 'TIME_CLOCK_LUNCH_IN' as const;
export const TIME_CLOCK_LUNCH_OUT = 'TIME_CLOCK_LUNCH_OUT' as const;
export const TIME_CLOCK_WEEK_PAST_DATE = 'TIME_CLOCK_WEEK_PAST_DATE' as const;
export const TIME_CLOCK_WEEK_TODAY_DATE = 'TIME_CLOCK_WEEK_TODAY_DATE' as const;

// Figures and periods of the owner dashboard
export const OWNER_STACK_TYPE_REVENUE = 'revenue' as const;
export const OWNER_STACK_TYPE_NUMBER_OF_INSPECTIONS = 'numberOfInspections' as const;
export const OWNER_STACK_TYPE_AVG_FEES = 'avgFees' as const;
export const OWNER_STACK_TYPE_INSPECTORS = 'inspectors' as const;
export const OWNER_STACK_TYPE_AGENTS = 'agents' as const;
export const OWNER_STACK_TYPE_SERVICES = 'services' as const;
export const OWNER_STACK_TYPE_ALL_INSPECTION_LIST = 'allInspectionList' as const;
export const OWNER_STACK_WEEK = 'week' as const;
export const OWNER_STACK_MONTH = 'month' as const;
export const OWNER_STACK_QUARTER = 'quarter' as const;
export const OWNER_STACK_YEAR = 'year' as const;

// Slots of the fast-search filter
export const APPOINTMENTS_FILTER = 'appointments_filter' as const;
export const AGENTS_FILTER = 'agents_filter' as const;
export const CLIENTS_FILTER = 'clients_filter' as const;

// Answers of yes-or-no questions, stored and shown alike
export const YES = 'Yes' as const;
export const NO = 'No' as const;

export const KEYBOARD_EMAIL = 'email-address' as const;
/** The first year offered for the year in which a property was built. */
export const STARTING_YEAR = 1850;

// Day view, in points: the height of an hour, the space above midnight, the column of hour labels
export const OFFSET = 120;
export const TOP_MARGIN = 10;
export const LEFT_MARGIN = 54;
/** The most overlapping events shown side by side. */
export const CALENDAR_MAX_COLUMN = 3;

// Reachability checks, in milliseconds
export const PING_INTERVAL = 30000;
export const PING_TIMEOUT = 3000;

export const DEFAULT_ICON_HIT_SLOP = { top: 12, right: 12, bottom: 12, left: 12 } as const;
export const CALENDAR_STRIP_LOCAL_CONFIG = {
  weekdaysShort: ['S', 'M', 'T', 'W', 'T', 'F', 'S'],
};
