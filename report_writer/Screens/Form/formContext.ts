import { createContext, use } from 'react';
import type { Place } from '../../document/find';
import { elementValue, setPDFArray } from '../../document/forms/values';
import type { PDFElementSpec } from '../../document/types';
import { useDocument, useEdit } from '../../store/hooks';

/** What the elements of one category share. It does not change with a value, so an edit draws one element. */
export interface Form {
  at: Place;
  /** One of `CategoryTypes`. */
  category_type: number;
  /** For each text field, the function that saves what has been typed into it. */
  fields: Set<() => void>;
}

export interface WidgetProps {
  element: PDFElementSpec;
  /** 0 at the top of the category. */
  depthLevel: number;
  orderArray: string | number;
}

export const FormContext = createContext<Form | null>(null);

export const useForm = () => use(FormContext) as Form;

export function saveTypedTexts({ fields }: Form): void {
  for (const save of fields) save();
}

export const useFormEdit = () => useEdit('PDFElement, updateTemplateData');

/** An element's value, and the way to store another. */
export function useValue(element: PDFElementSpec): [unknown, (value: unknown) => void] {
  const { template } = useForm().at;
  const edit = useFormEdit();
  const value = useDocument((report) => elementValue(report, template, element));
  return [value, (next) => void edit(setPDFArray(template, element, next))];
}
