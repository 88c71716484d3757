/** Fills while a page, other than a sheet, shows input that leaving its flow would lose. */
export const pageInput = new Set<string>();
