import { searchable } from '@/foundation/format/searchable';
import type { Box } from '../modals/useAnchor';

/** Names the fields of an item that a list shows, searches and reports. */
export interface ItemFields<Item, Key extends keyof Item = keyof Item> {
  labelField: keyof Item;
  valueField: Key;
}

export const textOf = <Item>(item: Item, field: keyof Item): string => String(item[field] ?? '');

export const labelOf = <Item>(item: Item, { labelField }: ItemFields<Item>): string =>
  textOf(item, labelField);

const plain = (text: string) => searchable(text).replace(/\s/g, '');

/** The items whose labels hold `text`, whatever the case, accents and blanks. */
export function filterRows<Item>(
  data: readonly Item[],
  text: string,
  fields: ItemFields<Item>,
): readonly Item[] {
  if (!text) return data;
  const sought = plain(text);
  return data.filter((item) => plain(labelOf(item, fields)).includes(sought));
}

/** The selection after a press on `value`. `maxSelect` 1 replaces the choice; 0 or none sets no limit. */
export function toggleItem<Value>(selection: readonly Value[], value: Value, maxSelect?: number): Value[] {
  if (selection.includes(value)) return selection.filter((other) => other !== value);
  if (maxSelect === 1) return [value];
  return maxSelect && selection.length >= maxSelect ? [...selection] : [...selection, value];
}

interface PanelRoom {
  field: Box;
  window: { width: number; height: number };
  /** What the status bar covers. */
  insetTop: number;
  keyboardHeight: number;
  isTablet: boolean;
  /** With less room than this below the field, the panel opens above. */
  roomWanted: number;
  maxHeight: number;
}

export interface PanelLayout {
  /** A phone in landscape: the panel is centred, not anchored to the field. */
  isFull: boolean;
  frame: { left: number; width: number; maxHeight: number; top?: number; bottom?: number };
}

const [GAP, MARGIN, LEAST_WIDTH] = [2, 8, 180];

/** Where the panel opens: at its field, wholly inside the window and clear of the keyboard. */
export function placePanel({
  field,
  window,
  insetTop,
  keyboardHeight,
  isTablet,
  roomWanted,
  maxHeight,
}: PanelRoom): PanelLayout {
  const [ceiling, floor] = [insetTop + MARGIN, window.height - keyboardHeight - MARGIN];
  if (window.width > window.height && !isTablet) {
    const frame = {
      left: window.width / 4,
      width: window.width / 2,
      top: 20,
      maxHeight: floor + MARGIN - 40,
    };
    return { isFull: true, frame };
  }

  const width = Math.min(Math.max(field.width, LEAST_WIDTH), window.width);
  const across = { width, left: Math.max(0, Math.min(field.x, window.width - width)) };
  const under = field.y + field.height + GAP;
  const roomBelow = window.height - under;
  const isAbove = roomBelow < roomWanted && field.y > roomBelow;

  if (isAbove) {
    const edge = Math.min(field.y - GAP, floor);
    return {
      isFull: false,
      frame: { ...across, bottom: window.height - edge, maxHeight: Math.min(maxHeight, edge - ceiling) },
    };
  }
  const top = keyboardHeight ? Math.max(ceiling, Math.min(under, floor - maxHeight)) : under;
  return { isFull: false, frame: { ...across, top, maxHeight: Math.min(maxHeight, floor - top) } };
}
