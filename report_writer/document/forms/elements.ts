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
export const childrenOf = (element: PDFElementSpec): PDFElementSpec[] =>
  listOf<PDFElementSpec>(element.elements).filter((child) => child && typeof child === 'object');

/**
 * The `order` of a top-level element, and for a nested one the path to it: "3.2". A missing order and 0 are left
 * empty.
 */
export const orderOf = ({ order }: PDFElementSpec, parent?: string | number): string | number =>
  parent === undefined ? order || '' : `${parent}.${order || ''}`;

/** Of all descendants, depth first. `enters` can keep the walk out of an element's children. */
export const getMergeIds = (
  element: PDFElementSpec,
  enters: (child: PDFElementSpec) => boolean = () => true,
): string[] =>
  childrenOf(element).flatMap((child) => [
    ...(child.merge_id ? [child.merge_id] : []),
    ...(enters(child) ? getMergeIds(child, enters) : []),
  ]);
