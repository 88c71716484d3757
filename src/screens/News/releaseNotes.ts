interface ReleaseNote {
  version: string;
  month: string;
  lines: readonly string[];
}

/** The newest first. */
export const releaseNotes: readonly ReleaseNote[] = [
  {
    version: '7.0.3',
    month: 'December 2026',
    lines: [
      'QAV runs on Android, on iOS and in the browser',
      "Your appointments and your company's, by day and on a map",
      'An inspection with its people, property, fees and notes on one page',
      'Book, reschedule and edit inspections, also without a connection',
      'Radon tests, other services and recurring events on the same calendar',
      'Find, create and edit clients and agents',
      'Log payments, send e-mails and upload reports from an order',
      'Search your appointments, track your time, and see the figures of your company',
      'Write the inspection report on site, with templates, comments, photos, videos, forms and signatures',
      'Changes made offline are sent once the office can be reached',
      'Log in with fingerprint or face',
    ],
  },
];
