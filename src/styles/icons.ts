import { siteColors } from './appColors';

interface Look {
  color?: string;
  /** The size in points at which the icon is drawn unless its user gives another. */
  width?: number;
  height?: number;
}

/** Shapes are drawn as lines on a square of 20 by 20. The colour stands on the shape, out of the caller's reach. */
const icon = (lines: string, { color = siteColors.darkerGrey, width = 20, height = width }: Look = {}) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 20 20">` +
  `<path d="${lines}" fill="none" stroke="${color}" stroke-width="1.5" stroke-linecap="round" stroke-linejoin="round"/></svg>`;

const page = 'M11.5 2.5H5.5a1 1 0 0 0-1 1v13a1 1 0 0 0 1 1h9a1 1 0 0 0 1-1v-10zM11.5 2.5v4h4';
const openPage = 'M8.5 17.5h-4a1 1 0 0 1-1-1v-13a1 1 0 0 1 1-1h6l4 4v2M10.5 2.5v4h4';
const pencil = 'M3 17l.8-3.6L13.6 3.6a1 1 0 0 1 1.4 0l1.4 1.4a1 1 0 0 1 0 1.4L6.6 16.2zM11.8 5.4l2.8 2.8';
const smallPencil = 'M10.5 17.5l.4-2 5-5 1.6 1.6-5 5z';
const dollar =
  'M13 6.5c-.4-1.2-1.5-2-3-2-1.8 0-3 .9-3 2.5 0 3.6 6.2 2 6.2 5.8 0 1.6-1.4 2.7-3.2 2.7-1.7 0-3-.8-3.4-2.2M10 2.5v15';
const smallDollar =
  'M16 12c-.3-.7-.9-1-1.7-1-1 0-1.7.5-1.7 1.4 0 2 3.5 1 3.5 3.1 0 .9-.8 1.5-1.8 1.5-.9 0-1.6-.4-1.8-1.2M14.3 10v8';
const bin =
  'M3.5 5.5h13M8 5.5v-2a1 1 0 0 1 1-1h2a1 1 0 0 1 1 1v2M5 5.5l.7 11a1 1 0 0 0 1 1h6.6a1 1 0 0 0 1-1l.7-11M8.3 8.5v6M11.7 8.5v6';
const plus = 'M10 4v12M4 10h12';
const ring = 'M10 2.5a7.5 7.5 0 1 1 0 15 7.5 7.5 0 0 1 0-15z';

const solidCheck =
  `<svg xmlns="http://www.w3.org/2000/svg" width="25" height="24" viewBox="0 0 20 20">` +
  `<path d="M10 1.7a8.3 8.3 0 1 1 0 16.6 8.3 8.3 0 0 1 0-16.6zM5.5 10.3l3.3 3.3 5.9-5.9-1.2-1.2-4.7 4.7-2.1-2.1z" fill="${siteColors.green900}" fill-rule="evenodd"/></svg>`;

/** Small drawings as SVG documents, to be drawn by `SvgIcon`. */
export const svgIcons = {
  addNoteSVG: icon(`${openPage}${smallPencil}`),
  addPaymentSVG: icon(`${openPage}${smallDollar}`),
  bluePlus: icon(plus, { color: siteColors.blue500 }),
  cameraDarkGrey: icon(
    'M10.5 5.5H8.5L7.5 7H4a1.5 1.5 0 0 0-1.5 1.5v7A1.5 1.5 0 0 0 4 17h11a1.5 1.5 0 0 0 1.5-1.5V10M9.5 9a2.8 2.8 0 1 1 0 5.6 2.8 2.8 0 0 1 0-5.6zM15 2.5v5M12.5 5h5',
  ),
  cancelSVG: icon(`${ring}M7 7l6 6M13 7l-6 6`, { width: 24, height: 20 }),
  deleteSVG: icon(bin),
  dollarBlack: icon(dollar, { width: 24 }),
  download: icon('M10 3v9.5M6 8.8l4 4 4-4M3.5 13.5v2a1.5 1.5 0 0 0 1.5 1.5h10a1.5 1.5 0 0 0 1.5-1.5v-2'),
  emailEventSVG: icon(
    'M4 2.5h12A1.5 1.5 0 0 1 17.5 4v12a1.5 1.5 0 0 1-1.5 1.5H4A1.5 1.5 0 0 1 2.5 16V4A1.5 1.5 0 0 1 4 2.5zM6 6.5h.1M9 6.5h5M6 10h.1M9 10h5M6 13.5h.1M9 13.5h5',
  ),
  greenSolidCheck: solidCheck,
  pencilSVG: icon(pencil),
  sendEmail: icon(
    'M3.5 4.5h13a1 1 0 0 1 1 1v9a1 1 0 0 1-1 1h-13a1 1 0 0 1-1-1v-9a1 1 0 0 1 1-1zM2.8 5.5l7.2 5.5 7.2-5.5',
  ),
  signAgreementSVG: icon(
    'M2.5 12l2.5 2.5M5 12l-2.5 2.5M7.5 12c2-2.5 4.5-6.5 3.5-8.5-1.2-1.5-2.5 1.5-2.5 4.5 0 3 .5 4.5 1.5 4.5s1.5-2.5 2.3-2.5.4 2 1.2 2 1.3-1.5 2-1.5.8 1.2 2 1.2M3 17.5h.1M6.5 17.5h.1M10 17.5h.1M13.5 17.5h.1M17 17.5h.1',
  ),
  trashBin: icon(bin, { color: siteColors.textRed }),
  unscheduleSVG: icon(
    'M4 4.5h12a1 1 0 0 1 1 1v11a1 1 0 0 1-1 1H4a1 1 0 0 1-1-1v-11a1 1 0 0 1 1-1zM3 8.5h14M6.5 2.5v3M13.5 2.5v3M8 11l4 4M12 11l-4 4',
    { width: 24 },
  ),
  uploadReportCompleted: icon(`${page}M7.3 12l2 2 3.5-3.7`, { width: 24 }),
  uploadReportSVG: icon(`${page}M10 15v-5M7.7 12l2.3-2.3 2.3 2.3`),
} as const;
