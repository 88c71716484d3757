export interface Variant {
  /** Else only the caret opens it, since the field holds a text input. */
  opensByField: boolean;
  /** A button in the field that empties the selection. */
  canClear: boolean;
  /** The room below the field under which the panel opens above it on iOS. */
  roomOnIos: number;
  /** Above the field, the first item is the one nearest to it. */
  isReversedAbove: boolean;
  scrollsToChoice: boolean;
  emptyText: string;
  /** When there is no row to show. */
  keepsAddRow: boolean;
  addRowCloses: boolean;
}

const multi: Variant = {
  opensByField: true,
  canClear: false,
  roomOnIos: 400,
  isReversedAbove: false,
  scrollsToChoice: false,
  emptyText: 'No options available',
  keepsAddRow: false,
  addRowCloses: true,
};
const dropdown: Variant = { ...multi, roomOnIos: 200, isReversedAbove: true, keepsAddRow: true };

/** How the members of the family of floating lists differ. */
export const VARIANTS = {
  multi,
  narrative: { ...multi, opensByField: false, keepsAddRow: true },
  dropdownMulti: { ...dropdown, canClear: true, emptyText: 'No Option available' },
  dropdown: { ...dropdown, scrollsToChoice: true, addRowCloses: false },
} satisfies Record<string, Variant>;
