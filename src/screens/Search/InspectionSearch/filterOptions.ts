const options = (titles: Record<string, string>) =>
  Object.entries(titles).map(([id, title]) => ({ id, title }));

/** The chips above a result list, each with the field of the filter store that it sets. */
export const allFilters = [
  {
    title: 'InspectionStatus',
    field: 'orderStatus',
    options: options({
      scheduled: 'Scheduled',
      unscheduled: 'Unscheduled',
      completed: 'Completed',
      incomplete: 'Incomplete',
      cancelled: 'Canceled',
      deleted: 'Deleted',
    }),
  },
  {
    title: 'Date',
    field: 'dateFilter',
    options: options({
      all: 'All',
      today: 'Today',
      tomorrow: 'Tomorrow',
      yesterday: 'Yesterday',
      lastWeek: 'Last Week',
      thisWeek: 'This Week',
      nextWeek: 'Next Week',
      lastMonth: 'Last Month',
      thisMonth: 'This Month',
      nextMonth: 'Next Month',
      last3Month: 'Last 3 Months',
    }),
  },
  {
    title: 'Status',
    field: 'status',
    options: options({ all: 'All', unsigned: 'Unsigned', unpaid: 'Unpaid', signed: 'Signed', paid: 'Paid' }),
  },
] as const;
