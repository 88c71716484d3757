import { useRef, useState } from 'react';
import { notices } from '@/platform/notices';
import { newUuid } from '@/platform/uuid';
import { findComment, type Place } from '../../document/find';
import { addNarrativeComment, removeComment } from '../../document/narrative/changes';
import {
  type CommentForm,
  formOf,
  missingIn,
  newNarrativeComment,
  saveCommentForm,
  templateCopy,
} from '../../document/narrative/form';
import { isOnlineMode } from '../../foundation/workMode';
import { addCommentToLibrary } from '../../library/comments';
import { addToLocalTemplate } from '../../library/masterLines';
import { documentOf, useEdit, useReportStore } from '../../store/hooks';
import { SyncNarrativeComments } from '../../sync/send/libraryOutbox';

/** The input of the form for the comment that `at` names, or for a new one. It takes nothing from a pull. */
export function useCommentForm(
  at: Place,
  { onAdded, onClose, onRefused }: Record<'onAdded' | 'onClose' | 'onRefused', () => void>,
) {
  const store = useReportStore();
  const edit = useEdit('AddCommentNarrative, getFinalContent');
  const [uuid] = useState(newUuid);
  const [opened] = useState(() => formOf(findComment(documentOf(store.getState()), at)));
  const [form, setForm] = useState(opened);
  const [copies, setCopies] = useState({ toLibrary: false, toTemplate: false });
  const [errors, setErrors] = useState({ tags: false, words: false });
  const [isSaving, setSaving] = useState(false);
  const isBusy = useRef(false);

  async function add(): Promise<boolean> {
    const comment = newNarrativeComment(uuid, form, copies.toTemplate);
    const alongside = copies.toTemplate
      ? await addToLocalTemplate(documentOf(store.getState()), at, templateCopy(comment))
      : [];
    if (copies.toLibrary) alongside.push(addCommentToLibrary(comment));
    const isSaved = await edit(addNarrativeComment(at, comment), alongside);
    if (isSaved) onAdded();
    if (isSaved && copies.toLibrary && isOnlineMode()) void SyncNarrativeComments();
    return isSaved;
  }

  /** One write at a time. After a failure the form stays as it is. */
  async function finish(write: () => Promise<boolean>) {
    if (isBusy.current) return;
    isBusy.current = true;
    setSaving(true);
    if (await write()) return onClose();
    isBusy.current = false;
    setSaving(false);
  }

  function save() {
    const missing = missingIn(form);
    setErrors(missing);
    if (missing.tags || missing.words) {
      notices.toast('Tags and either a title or a comment are required.', 'long');
      return onRefused();
    }
    void finish(at.comment ? () => edit(saveCommentForm(at, opened, form)) : add);
  }

  return {
    opened,
    form,
    change: (next: (old: CommentForm) => Partial<CommentForm>) =>
      setForm((old) => ({ ...old, ...next(old) })),
    copies,
    setCopies,
    errors,
    clearError: (name: keyof typeof errors) => setErrors((old) => ({ ...old, [name]: false })),
    isSaving,
    save,
    remove: () => void finish(() => edit(removeComment(at))),
  };
}
