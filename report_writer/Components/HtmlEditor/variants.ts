import { NO_SELECTION } from '../../document/inlineFields/dropdowns';

export interface Variant {
  /** What is stored, and shown in an editor, when a dropdown has no selection. */
  noSelection: string;
  /** The option editor begins with a fixed row for "no selection". */
  hasFixedRow?: boolean;
  /** The picker offers that row too. */
  offersNoSelection?: boolean;
  dropsBlankOptions?: boolean;
  maxOptionLength?: number;
  /** On tablets too. */
  isBottomSheet?: true;
}

/** How the dropdowns in a text differ between the screens that show it. */
export const VARIANTS = {
  screen: { noSelection: '' },
  view: { noSelection: '', hasFixedRow: true, offersNoSelection: true },
  form: {
    noSelection: NO_SELECTION,
    hasFixedRow: true,
    dropsBlankOptions: true,
    maxOptionLength: 250,
    isBottomSheet: true,
  },
  card: { noSelection: NO_SELECTION, hasFixedRow: true, isBottomSheet: true },
} satisfies Record<string, Variant>;
