import { Fragment, type ReactNode, useState } from 'react';
import { Chip, ChosenText } from './chips';
import { FloatingList, type ListOptions } from './FloatingList';
import { labelOf, textOf, toggleItem } from './listRules';
import { VARIANTS } from './variants';

export interface MultiSelectProps<Item, Key extends keyof Item> extends ListOptions<Item, Key> {
  /** The chosen values. Left out, the list keeps them itself. */
  value?: readonly Item[Key][] | null;
  /** The new selection, in the order of choosing, and the item that was pressed (none when it was cleared). */
  onChange: (selection: Item[Key][], item?: Item) => void;
  /** 1 makes it a single choice, which closes the panel. */
  maxSelect?: number;
  renderSelectedItem?: (item: Item, unSelect: () => void) => ReactNode;
  /** What the field shows in place of all chips. */
  children?: ReactNode;
}

function Selection<Item, Key extends keyof Item>({
  kind,
  value,
  onChange,
  maxSelect,
  renderSelectedItem,
  children,
  ...list
}: MultiSelectProps<Item, Key> & { kind: keyof typeof VARIANTS }) {
  const [own, setOwn] = useState<readonly Item[Key][]>([]);
  const selection = value === undefined ? own : (value ?? []);
  const isSelected = (item: Item) => selection.includes(item[list.valueField]);
  const change = (next: Item[Key][], item?: Item) => {
    setOwn(next);
    onChange(next, item);
  };
  const toggle = (item: Item) => {
    if (!list.disable) change(toggleItem(selection, item[list.valueField], maxSelect), item);
  };
  const chips = (list.data ?? [])
    .filter(isSelected)
    .map((item) => (
      <Fragment key={textOf(item, list.valueField)}>
        {renderSelectedItem?.(item, () => toggle(item)) ?? (
          <Chip text={labelOf(item, list)} disabled={list.disable} onRemove={() => toggle(item)} />
        )}
      </Fragment>
    ));
  return (
    <FloatingList
      {...list}
      variant={VARIANTS[kind]}
      isSelected={isSelected}
      closesOn={(item) =>
        kind === 'narrative' || (!isSelected(item) && (maxSelect === 1 || kind === 'dropdownMulti'))
      }
      onPick={toggle}
      onClear={() => change([])}
    >
      {children ?? (chips.length > 0 && chips)}
    </FloatingList>
  );
}

export const MultiSelect = <Item, Key extends keyof Item>(props: MultiSelectProps<Item, Key>) => (
  <Selection {...props} kind="multi" />
);

/** Opens by its caret only, so that its field can hold a text input. */
export const MultiSelectNarrative = <Item, Key extends keyof Item>(props: MultiSelectProps<Item, Key>) => (
  <Selection {...props} kind="narrative" />
);

/** Closes after each choice and has a button that clears them all. */
export const DropdownMultiSelect = <Item, Key extends keyof Item>(props: MultiSelectProps<Item, Key>) => (
  <Selection {...props} kind="dropdownMulti" />
);

interface DropdownProps<Item, Key extends keyof Item> extends ListOptions<Item, Key> {
  /** The chosen value, or an item that has it. */
  value?: NoInfer<Item[Key] | Item> | null;
  onChange: (item: Item) => void;
}

/** One choice, which cannot be taken back; it reports the whole item. */
export function Dropdown<Item, Key extends keyof Item>({
  value,
  onChange,
  ...list
}: DropdownProps<Item, Key>) {
  const sought = typeof value === 'object' && value !== null ? (value as Item)[list.valueField] : value;
  const isSelected = (item: Item) =>
    sought !== null && sought !== undefined && item[list.valueField] === sought;
  const chosen = list.data?.find(isSelected);
  return (
    <FloatingList
      {...list}
      variant={VARIANTS.dropdown}
      isSelected={isSelected}
      closesOn={() => true}
      onPick={onChange}
    >
      {chosen && <ChosenText text={labelOf(chosen, list)} disabled={list.disable} />}
    </FloatingList>
  );
}
