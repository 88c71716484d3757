/** The upper corners of the sheets that rise over a page. */
export const sheetCorners = { borderTopLeftRadius: 25, borderTopRightRadius: 25 } as const;
