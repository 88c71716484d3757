/** Fills while the cross of an edit's page would lose input. */
export const pageInput = new Set<string>();
