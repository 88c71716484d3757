/** The product's name as a drawing, three times as wide as it is high. */
export const qavLogo = (color: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="146" height="48" viewBox="0 0 146 48">` +
  `<g fill="none" stroke="${color}" stroke-width="7" stroke-linecap="round" stroke-linejoin="round">` +
  `<path d="M24 5a19 19 0 1 1 0 38 19 19 0 0 1 0-38zM29 30l13 13"/>` +
  `<path d="M55 43L73 5l18 38M62.5 30h21"/><path d="M101 5l19 38 19-38"/></g></svg>`;
