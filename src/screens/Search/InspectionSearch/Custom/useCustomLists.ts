import { useState } from 'react';
import { useFetched } from '@/components/hooks/useFetched';
import { TRY_AGAIN } from '@/foundation/constants/texts';
import { toggled } from '@/foundation/lists';
import {
  type CustomListEntry,
  changeCustomLists,
  NEW_CUSTOM_LIST,
  readCustomLists,
} from '@/orders/search/customLists';
import { notices } from '@/platform/notices';
import type { InspectorSelection } from './pickerRows';

/** The user's saved lists, the one that is current in the picker, and the selected inspectors. */
export function useCustomLists(userId: number) {
  const stored = useFetched(readCustomLists, userId);
  const [changed, setChanged] = useState<CustomListEntry[]>();
  const [choice, setChoice] = useState<InspectorSelection>({ current: NEW_CUSTOM_LIST, selection: [] });
  const { current, selection } = choice;
  const isOther = ({ customListName }: CustomListEntry) => customListName !== current.customListName;
  const replaceBy = (entry: CustomListEntry) => (lists: CustomListEntry[]) =>
    lists.map((list) => (isOther(list) ? list : entry));
  const choiceOf = (list: CustomListEntry) => ({ current: list, selection: list.userIds });

  /** The picker follows only once the change is stored. */
  const store = (change: (lists: CustomListEntry[]) => CustomListEntry[], next: InspectorSelection) =>
    changeCustomLists(userId, change).then(
      (lists) => {
        setChanged(lists);
        setChoice(next);
      },
      () => notices.alert('The list was not changed', TRY_AGAIN),
    );

  const lists = changed ?? stored.answer ?? [];
  return {
    lists,
    otherLists: lists.filter(isOther),
    hasFailed: stored.hasFailed && !changed,
    retry: stored.retry,
    choice,
    choose: (list: CustomListEntry) => setChoice(choiceOf(list)),
    toggle: (id: number) => setChoice({ current, selection: toggled(selection, id) }),
    /** Saves the selection as a new list, or renames the saved list that is current. */
    name(customListName: string) {
      const isNew = current === NEW_CUSTOM_LIST;
      const entry = { userIds: isNew ? selection : current.userIds, customListName };
      const add = (all: CustomListEntry[]) => [
        ...all.filter((list) => list.customListName !== customListName),
        entry,
      ];
      return store(isNew ? add : replaceBy(entry), { current: entry, selection });
    },
    update: () => store(replaceBy({ ...current, userIds: selection }), choiceOf(NEW_CUSTOM_LIST)),
    remove: () => store((all) => all.filter(isOther), choiceOf(NEW_CUSTOM_LIST)),
  };
}

export type CustomLists = ReturnType<typeof useCustomLists>;
