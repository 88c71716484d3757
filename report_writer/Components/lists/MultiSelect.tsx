import { Fragment, type ReactNode, useState } from 'react';
import { Chip } from './chips';
import { FloatingList, type ListOptions } from './FloatingList';
import { labelOf, textOf, toggleItem } from './listRules';

export interface MultiSelectProps<Item, Key extends keyof Item> extends ListOptions<Item, Key> {
  /** The chosen values. Left out, the list keeps them itself. */
  value?: readonly Item[Key][] | null;
  /** The new selection, in the order of choosing, and the item that was pressed. */
  onChange: (selection: Item[Key][], item: Item) => void;
  /** 1 makes it a single choice, which closes the panel. */
  maxSelect?: number;
  renderSelectedItem?: (item: Item, unSelect: () => void) => ReactNode;
  /** What the field shows in place of all chips. */
  children?: ReactNode;
}

function Selection<Item, Key extends keyof Item>({
  holdsInput,
  value,
  onChange,
  maxSelect,
  renderSelectedItem,
  children,
  ...list
}: MultiSelectProps<Item, Key> & { holdsInput?: boolean }) {
  const [own, setOwn] = useState<readonly Item[Key][]>([]);
  const selection = value === undefined ? own : (value ?? []);
  const isSelected = (item: Item) => selection.includes(item[list.valueField]);
  const change = (next: Item[Key][], item: Item) => {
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
      holdsInput={holdsInput}
      isSelected={isSelected}
      closesOn={(item) => holdsInput || (!isSelected(item) && maxSelect === 1)}
      onPick={toggle}
    >
      {children ?? (chips.length > 0 && chips)}
    </FloatingList>
  );
}

export const MultiSelect = <Item, Key extends keyof Item>(props: MultiSelectProps<Item, Key>) => (
  <Selection {...props} />
);

/** Opens by its arrow only, so that its field can hold a text input. */
export const MultiSelectNarrative = <Item, Key extends keyof Item>(props: MultiSelectProps<Item, Key>) => (
  <Selection {...props} holdsInput />
);
