interface ReleaseNote {
  version: string;
  month: string;
  lines: readonly string[];
}

/** The newest first. */
export const releaseNotes: readonly ReleaseNote[] = [
  {
    version: '7.0.3',
    month: 'May 2026',
    lines: [
      'Appointments open faster without a connection',
      'Changes made offline are sent once the office can be reached',
    ],
  },
  {
    version: '7.0.2',
    month: 'April 2026',
    lines: ['The calendar shows appointments that overlap side by side', 'Fixes for tablets'],
  },
  { version: '7.0.1', month: 'March 2026', lines: ['Fixes for the first sync of large companies'] },
  {
    version: '7.0.0',
    month: 'February 2026',
    lines: [
      'QAV runs in the browser',
      'New look for the home page',
      'The day on a map',
      'Time clock for each order',
      'Log in with fingerprint or face',
      'Faster sync',
    ],
  },
  {
    version: '6.9.1',
    month: 'January 2026',
    lines: ['Fixes for recurring events', 'Fixes for photos taken in landscape'],
  },
  {
    version: '6.9.0',
    month: 'December 2025',
    lines: ['Send payment requests by text message', 'Send inspection agreements by text message'],
  },
  { version: '6.8.2', month: 'November 2025', lines: ['Better search for agents and clients'] },
  { version: '6.8.1', month: 'October 2025', lines: ['Fixes for radon pick-ups', 'Fixes for time zones'] },
  {
    version: '6.8.0',
    month: 'September 2025',
    lines: [
      'Share the real estate dashboard with agents',
      'Send sample reports',
      'Filters for the list of inspections',
    ],
  },
  { version: '6.7.1', month: 'August 2025', lines: ['Fixes for coupons in percent'] },
  {
    version: '6.7.0',
    month: 'July 2025',
    lines: ['Pay at close', 'Title companies', 'Taxes are shown with the fees'],
  },
  { version: '6.6.2', month: 'June 2025', lines: ['Photos upload in the background', 'Fixes for notes'] },
  { version: '6.6.1', month: 'May 2025', lines: ['Fixes for companies with several offices'] },
  {
    version: '6.6.0',
    month: 'April 2025',
    lines: [
      'Reschedule an inspection from the home page',
      'Put an order on hold without a date',
      'Cancel and re-activate orders',
    ],
  },
  { version: '6.5.1', month: 'March 2025', lines: ['Fixes for the keyboard on tablets'] },
  {
    version: '6.5.0',
    month: 'February 2025',
    lines: ['Property photo for each order', 'Driving directions from every appointment'],
  },
  { version: '6.4.2', month: 'January 2025', lines: ['Fixes for services with their own duration'] },
  { version: '6.4.1', month: 'December 2024', lines: ['Fixes for daylight saving time'] },
  {
    version: '6.4.0',
    month: 'November 2024',
    lines: [
      'Ancillary services on the calendar',
      'Attach services to an order',
      'Packages show what they include',
    ],
  },
  { version: '6.3.1', month: 'October 2024', lines: ['Smaller fixes'] },
  {
    version: '6.3.0',
    month: 'September 2024',
    lines: ['Order notes with e-mail notices', 'Upload finished reports', 'See which e-mails were read'],
  },
  { version: '6.2.2', month: 'August 2024', lines: ['Fixes for phone numbers with a country code'] },
  { version: '6.2.1', month: 'July 2024', lines: ['Fixes for long addresses'] },
  {
    version: '6.2.0',
    month: 'June 2024',
    lines: ['Dictate comments in the report writer', 'Draw on photos', 'Short videos in reports'],
  },
  { version: '6.1.1', month: 'May 2024', lines: ['Fixes for report templates'] },
  {
    version: '6.1.0',
    month: 'April 2024',
    lines: ['Company dashboard for owners', 'Revenue by week, month and quarter'],
  },
  { version: '6.0.2', month: 'March 2024', lines: ["Fixes for the report writer's sync"] },
  { version: '6.0.1', month: 'February 2024', lines: ['Fixes for older phones'] },
  {
    version: '6.0.0',
    month: 'January 2024',
    lines: [
      'Write reports on the phone',
      'Report templates',
      'Photos with captions',
      'Saved comments',
      'Signatures',
      'Works without a connection',
      'Attachments',
      'Summary of defects',
      'Preview of the report',
      'Order of sections by drag and drop',
      'Spelling check',
    ],
  },
  { version: '5.4.1', month: 'November 2023', lines: ['Smaller fixes'] },
  {
    version: '5.4.0',
    month: 'October 2023',
    lines: ['Radon drop-offs and pick-ups', 'Equipment for radon tests'],
  },
  { version: '5.3.0', month: 'August 2023', lines: ['Recurring events', 'Events for the whole day'] },
  {
    version: '5.2.0',
    month: 'June 2023',
    lines: ['Create and edit agents and clients', 'Call, text or e-mail people from an order'],
  },
  { version: '5.1.0', month: 'April 2023', lines: ['Create inspections without a connection'] },
  { version: '5.0.1', month: 'March 2023', lines: ['Fixes for the log-in'] },
  {
    version: '5.0.0',
    month: 'February 2023',
    lines: ['Calendar', 'Inspections with all their details', 'Search for people and inspections'],
  },
];
