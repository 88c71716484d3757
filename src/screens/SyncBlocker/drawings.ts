import { siteColors } from '@/styles/appColors';

/** The product's name as a drawing. */
export const blockerSyncQAVLogo =
  `<svg xmlns="http://www.w3.org/2000/svg" width="146" height="48" viewBox="0 0 146 48">` +
  `<g fill="none" stroke="${siteColors.blue500}" stroke-width="7" stroke-linecap="round" stroke-linejoin="round">` +
  `<path d="M24 5a19 19 0 1 1 0 38 19 19 0 0 1 0-38zM29 30l13 13"/>` +
  `<path d="M55 43L73 5l18 38M62.5 30h21"/><path d="M101 5l19 38 19-38"/></g></svg>`;

export const CloudDownload =
  `<svg xmlns="http://www.w3.org/2000/svg" width="40" height="40" viewBox="0 0 24 24">` +
  `<path d="M19.4 10A7.5 7.5 0 0 0 5.4 8 6 6 0 0 0 6 20h13a5 5 0 0 0 .4-10zM17 13l-5 5-5-5h3V9h4v4z" fill="${siteColors.blue500}"/></svg>`;
