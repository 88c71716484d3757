/** `page/` as one script. scripts/buildPage.js writes the module, which Git ignores. */
export const pageScript: string;
