/** The kinds of control that the app knows, by their `type`. */
export type ControlType =
  | 'Description'
  | 'Additional Input'
  | 'CheckBox'
  | 'TextBox'
  | 'Temperature'
  | 'Information'
  | 'Location'
  | 'Rating'
  | 'Media'
  | 'Nameplate';

/** The three rules of `IS_COMPLETE`, and that of the line's card. */
export type AnswerRule = 'categoryList' | 'overview' | 'incompleteItems' | 'card';

interface ControlKind {
  /**
   * What is merged apart from the rest of the answer: the options in `values`, the photos and videos in `data`, or
   * the one photo in `data.image`.
   */
  holds: 'options' | 'media' | 'image' | null;
  /** The fields of `data` of which an answer fills at least one; null when `data` is a list or a text. */
  fields: string[] | null;
  /** The rules by which this answer makes its line an answered one. */
  countsFor: AnswerRule[];
}

const ALL: AnswerRule[] = ['categoryList', 'overview', 'incompleteItems', 'card'];

const CONTROL_KINDS: Record<ControlType, ControlKind> = {
  Description: { holds: 'options', fields: null, countsFor: ALL },
  'Additional Input': { holds: 'options', fields: null, countsFor: ['card'] },
  CheckBox: { holds: 'options', fields: null, countsFor: ['categoryList'] },
  TextBox: { holds: null, fields: null, countsFor: ['categoryList'] },
  Temperature: { holds: null, fields: ['value'], countsFor: ['categoryList'] },
  Information: { holds: null, fields: null, countsFor: ['overview'] },
  Location: { holds: null, fields: null, countsFor: ALL },
  Rating: { holds: null, fields: null, countsFor: [] },
  Media: { holds: 'media', fields: null, countsFor: ALL },
  Nameplate: { holds: 'image', fields: ['modelNumber', 'serialNumber'], countsFor: ALL },
};

/** The service may send other types. Such a control is kept and merged as a whole. */
const UNKNOWN: ControlKind = { holds: null, fields: null, countsFor: [] };

const KNOWN = new Map<unknown, ControlKind>(Object.entries(CONTROL_KINDS));

export const kindOf = (control: { type?: unknown }): ControlKind => KNOWN.get(control.type) ?? UNKNOWN;

export const isChoice = (control: { type?: unknown }): boolean => kindOf(control).holds === 'options';
export const holdsMedia = (control: { type?: unknown }): boolean => kindOf(control).holds === 'media';
