import { readHtml, textOfBlock } from '@/foundation/htmlBlocks';
import { newUuid } from '@/platform/uuid';
import { findFields, type InlineField, replaceFields, withValue } from './markup';

type Segment = string | InlineField;

/** A character for private use. It stands on both sides of a field's index while the HTML is read. */
const FIELD = '\uE000';
/** What is left of characters that were decoded twice, and zero-width spaces. */
const REMNANTS = /Ã\u0082|Â|\u200B/g;

/** The text without its formatting: a list of segments for each block and each line break. */
export function displayLines(stored: string | null | undefined): Segment[][] {
  const text = (stored ?? '').replaceAll(FIELD, '');
  const fields = findFields(text);
  const marked = replaceFields(text, fields, ({ index }) => `${FIELD}${index}${FIELD}`);
  return readHtml(marked)
    .map((block) => (block.marker ? `${block.marker} ` : '') + textOfBlock(block))
    .map((block) => block.replace(REMNANTS, '').replaceAll('\u00A0', ' ').trim())
    .filter(Boolean)
    .flatMap((block) => block.split('\n'))
    .map((line) =>
      line
        .trim()
        .split(FIELD)
        .map((part, index) => (index % 2 ? (fields[Number(part)] ?? '') : part))
        .filter(Boolean),
    );
}

/** The words alone, with the values of the text boxes. */
export const plainText = (stored: string | null | undefined): string =>
  displayLines(stored)
    .map((line) => line.map((segment) => (typeof segment === 'string' ? segment : segment.value)).join(''))
    .join('\n');

export type TextBoxValue = Pick<InlineField, 'id' | 'nth' | 'value'>;

/** Rewrites only the boxes whose value differs. A box that has left the text is passed over. */
export const setTextBoxes = (text: string, values: readonly TextBoxValue[]): string =>
  replaceFields(text, findFields(text), ({ kind, id, nth, value, source }) => {
    const typed = kind === 'textbox' && values.find((box) => box.id === id && box.nth === nth);
    return typed && typed.value.trim() !== value ? withValue(source, typed.value, newUuid) : source;
  });

/** Lays over the newest text only the boxes that the user changed between `opened` and `edited`. */
export function withChangedTextBoxes(newest: string, opened: string, edited: string): string {
  const [before, after] = [findFields(opened), findFields(edited)];
  return replaceFields(newest, findFields(newest), ({ kind, id, nth, source }) => {
    const old = before.find((field) => field.kind === kind && field.id === id && field.nth === nth);
    const box = old && after[old.index];
    return box && box.source !== old.source ? withValue(source, box.value, () => box.id) : source;
  });
}
