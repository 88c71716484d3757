/*
 * Keeps a category's introduction stable while its editor is open. The text and dropdowns are read
 * from the store once, edits then collect in the `edited` ref, and `write` stores them against
 * `saved`, the last version that was stored.
 */
import { useRef, useState } from 'react';
import type { DropdownChange } from '../../Components/HtmlEditor/Editor';
import {
  type CategoryIntroText,
  introductionOf,
  saveIntroduction,
} from '../../document/categories/introduction';
import type { Place } from '../../document/find';
import { documentOf, useEdit, useReportStore } from '../../store/hooks';

/** What an open editor holds of a category's text. It takes no newer text from a pull. */
export function useDraft(at: Place) {
  const store = useReportStore();
  const edit = useEdit('IntroductoryText, getFinalContent');
  const [opened] = useState(() => introductionOf(documentOf(store.getState()), at));
  const [dropdowns, setDropdowns] = useState(opened.dropdowns);
  const saved = useRef(opened);
  const edited = useRef(opened);

  async function write(next: CategoryIntroText): Promise<boolean> {
    const last = saved.current;
    // Dropdowns are compared by identity, so a draft nobody touched counts as saved without an
    // edit.
    if (next.text === last.text && next.dropdowns === last.dropdowns) return true;
    const isSaved = await edit(saveIntroduction(at, last, next));
    if (isSaved) saved.current = next;
    return isSaved;
  }

  return {
    initData: opened.text,
    dropdowns,
    setText(text: string) {
      edited.current = { ...edited.current, text };
    },
    changeDropdowns(change: DropdownChange) {
      edited.current = { ...edited.current, dropdowns: change(edited.current.dropdowns) };
      setDropdowns(edited.current.dropdowns);
    },
    save: () => write(edited.current),
    // Combines the new dropdowns with the text of the last save, so text typed since then waits
    // for `save`.
    saveDropdowns: () => write({ ...saved.current, dropdowns: edited.current.dropdowns }),
  };
}
