import { listOf } from '../find';
import { sameValue } from '../sameValue';
import type { NarrativeDropdown } from '../types';

type List = readonly NarrativeDropdown[] | null | undefined;

/** No selection in a comment. An introductory text stores the empty text instead. */
export const NO_SELECTION = '-------------';

/** A hidden option is stored and sent with the others, but never offered or edited. */
export const isHiddenOption = (option: string) => /XXX|xxx/.test(option);

export const findDropdown = (list: List, id: string) =>
  listOf<NarrativeDropdown>(list).find((entry) => entry.dropdown_uuid === id);

export const allOptions = (entry: NarrativeDropdown | undefined) =>
  listOf<string | null>(entry?.dropdowns_values).map((option) => String(option ?? ''));

export const offeredOptions = (entry: NarrativeDropdown | undefined) =>
  allOptions(entry).filter((option) => !isHiddenOption(option));

/** A dropdown without entry gets one, at the end. */
function withEntry(list: List, id: string, fields: Partial<NarrativeDropdown>): NarrativeDropdown[] {
  const entries = listOf<NarrativeDropdown>(list);
  const old = findDropdown(entries, id);
  if (old) return entries.map((entry) => (entry === old ? { ...old, ...fields } : entry));
  return [...entries, { dropdown_uuid: id, selected_value: null, dropdowns_values: [], ...fields }];
}

export const withNewDropdown = (list: List, id: string) => withEntry(list, id, { name: `dropdown ${id}` });

/** For a picked and for a typed value. */
export const withSelection = (list: List, id: string, value: string) =>
  withEntry(list, id, { selected_value: value });

/** A selection that is not among the new options becomes `none`. */
export function withOptions(list: List, id: string, options: string[], none: string) {
  const selected = findDropdown(list, id)?.selected_value;
  return withEntry(list, id, {
    dropdowns_values: options,
    selected_value: selected && options.includes(selected) ? selected : none,
  });
}

/** Lays over the newest list only what the user changed between `opened` and `edited`. */
export function withChangedDropdowns<Newest extends List>(newest: Newest, opened: List, edited: List) {
  let list: Newest | NarrativeDropdown[] = newest;
  for (const entry of listOf<NarrativeDropdown>(edited)) {
    const id = entry.dropdown_uuid;
    if (entry !== findDropdown(edited, id)) continue;
    const old: Partial<NarrativeDropdown> = findDropdown(opened, id) ?? {};
    const changed = Object.entries(entry).filter(
      ([name, value]) => !sameValue(value, old[name as keyof NarrativeDropdown]),
    );
    if (changed.length === 0) continue;
    list = withEntry(list, id, findDropdown(list, id) ? Object.fromEntries(changed) : entry);
  }
  return list;
}
