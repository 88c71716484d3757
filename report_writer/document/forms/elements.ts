import { listOf } from '../find';
import type { PDFElementSpec } from '../types';

export const ElementTypes = {
  InputDate: 'Input/Date',
  InputText: 'Input/Text',
  InputNumber: 'Input/Number',
  InputYear: 'Input/Year',
  InputMultiline: 'Input/Multiline',
  InformationTextPlain: 'InformationText/Plain',
  InformationTextHtml: 'InformationText/Html',
  SignatureAny: 'Signature/Any',
  SignatureInspector: 'Signature/Inspector',
  LayoutTable: 'Layout/Table',
  LayoutGroup: 'Layout/Group',
  LayoutExpandingCheckBox: 'Layout/ExpandingCheckBox',
  Divider: 'Divider',
  Radio: 'Radio',
  CheckBox: 'CheckBox',
  MediaUploader: 'MediaUploader',
} as const;

/** Its elements or cells, without the option texts of a radio group. */
export const childrenOf = (element: Pick<PDFElementSpec, 'elements'>): PDFElementSpec[] =>
  listOf<PDFElementSpec>(element.elements).filter((child) => child && typeof child === 'object');

/**
 * The `order` of a top-level element, and for a nested one the path to it: "3.2". A missing order and 0 are left
 * empty.
 */
export const orderOf = ({ order }: PDFElementSpec, parent?: string | number): string | number =>
  parent === undefined ? order || '' : `${parent}.${order || ''}`;

/** All descendants, depth first. `enters` can keep the walk out of an element's children. */
export const elementsWithin = (
  owner: Pick<PDFElementSpec, 'elements'>,
  enters: (child: PDFElementSpec) => boolean = () => true,
): PDFElementSpec[] =>
  childrenOf(owner).flatMap((child) => [child, ...(enters(child) ? elementsWithin(child, enters) : [])]);

export const getMergeIds = (...walk: Parameters<typeof elementsWithin>): string[] =>
  elementsWithin(...walk).flatMap(({ merge_id }) => merge_id || []);

export const isSignature = (type: unknown): boolean => String(type ?? '').includes('Signature');
