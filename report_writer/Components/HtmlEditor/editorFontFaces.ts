/** These fonts may not be shipped, so each rule names the device's own. */
const fontFace = (family: string) =>
  `@font-face { font-family: '${family}'; src: local('${family}'); font-weight: normal; font-style: normal; font-display: swap; }`;

export const ImpactFont = fontFace('Impact');
export const VerdanaFont = fontFace('Verdana');
export const TahomaFont = fontFace('Tahoma');
