/** The states of an order as its chips show them, with the keys of their colours. */

export const STATUS_SCHEDULED = 'Scheduled' as const;
export const STATUS_SCHEDULED_BACKGROUND = 'ScheduledBackground' as const;
export const STATUS_SCHEDULED_TEXT = 'ScheduledText' as const;

export const STATUS_UNSCHEDULED = 'Unscheduled' as const;
export const STATUS_UNSCHEDULED_BACKGROUND = 'UnscheduledBackground' as const;
export const STATUS_UNSCHEDULED_TEXT = 'UnscheduledText' as const;

export const STATUS_COMPLETED = 'Completed' as const;
export const STATUS_COMPLETED_BACKGROUND = 'CompletedBackground' as const;
export const STATUS_COMPLETED_TEXT = 'CompletedText' as const;

export const STATUS_CANCELLED = 'Cancelled' as const;
export const STATUS_CANCELLED_BACKGROUND = 'CancelledBackground' as const;
export const STATUS_CANCELLED_TEXT = 'CancelledText' as const;

export const STATUS_SIGNED = 'Signed' as const;
export const STATUS_SIGNED_BACKGROUND = 'SignedBackground' as const;
export const STATUS_SIGNED_TEXT = 'SignedText' as const;

export const STATUS_UNSIGNED = 'Unsigned' as const;
export const STATUS_UNSIGNED_BACKGROUND = 'UnsignedBackground' as const;
export const STATUS_UNSIGNED_TEXT = 'UnsignedText' as const;

export const STATUS_PAID = 'Paid' as const;
export const STATUS_PAID_BACKGROUND = 'PaidBackground' as const;
export const STATUS_PAID_TEXT = 'PaidText' as const;

export const STATUS_UNPAID = 'Unpaid' as const;
export const STATUS_UNPAID_BACKGROUND = 'UnpaidBackground' as const;
export const STATUS_UNPAID_TEXT = 'UnpaidText' as const;
