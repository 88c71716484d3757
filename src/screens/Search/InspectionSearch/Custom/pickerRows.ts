import { type CustomListEntry, NEW_CUSTOM_LIST } from '@/orders/search/customLists';
import type { Inspector } from '@/orders/search/inspectors';

export type PickerRow =
  | { kind: 'header'; key: string; title: string }
  | { kind: 'list'; key: string; list: CustomListEntry; isCurrent: boolean }
  /** `isSaved`: selected, and on the current list as it is stored. */
  | { kind: 'user'; key: string; user: Inspector; isSelected: boolean; isSaved: boolean };

export interface InspectorSelection {
  current: CustomListEntry;
  /** In the order chosen. */
  selection: readonly number[];
}

export function pickerRows(
  lists: readonly CustomListEntry[],
  users: readonly Inspector[],
  { current, selection }: InspectorSelection,
): PickerRow[] {
  const header = (title: string): PickerRow => ({ kind: 'header', key: title, title });
  return [
    ...(lists.length > 0 ? [header('Saved Searches')] : []),
    ...[...lists, NEW_CUSTOM_LIST].map((list): PickerRow => {
      const name = list.customListName;
      return { kind: 'list', key: `list ${name}`, list, isCurrent: name === current.customListName };
    }),
    header('All Inspectors'),
    ...users.map((user): PickerRow => {
      const isSelected = selection.includes(user.intId);
      const isSaved = isSelected && current.userIds.includes(user.intId);
      return { kind: 'user', key: `user ${user.intId}`, user, isSelected, isSaved };
    }),
  ];
}

/** Whether the selection differs from the saved list that is current; the order does not count. */
export const hasUnsavedChanges = ({ current, selection }: InspectorSelection): boolean =>
  current !== NEW_CUSTOM_LIST &&
  (selection.length !== current.userIds.length || selection.some((id) => !current.userIds.includes(id)));
