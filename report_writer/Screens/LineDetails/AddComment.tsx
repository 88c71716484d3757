/*
 * Collects a title, a text and the choice to keep the comment in the template too, then stores
 * them as one new comment. The title and HTML live in state here, and the text editor can also set
 * the title through `helper`. After a successful save the parent first gets the uuid and then the
 * request to close.
 */
import { useEffect, useRef, useState } from 'react';
import type { ScrollViewInstance } from 'react-native';
import { newUuid } from '@/platform/uuid';
import { CommentEditorForModal } from '../../Components/HtmlEditor/CommentEditorForModal';
import { TextInputWithLabel } from '../../Components/inputs/TextInputWithLabel';
import { CommentSheet, SaveToTemplate } from '../../Components/lines/CommentSheet';
import type { Place } from '../../document/find';
import { addComment, newComment } from '../../document/lines/comments';
import { addToLocalTemplate } from '../../library/masterLines';
import { documentOf, useEdit, useReportStore } from '../../store/hooks';

/** After this time the keyboard is open and the sheet has its smaller height. */
const SCROLL_AFTER_FOCUS_MS = 1000;

interface AddCommentProps {
  at: Place;
  onAdded: (uuid: string) => void;
  onClose: () => void;
}

/** Writes a new comment for a line of a standard template. It shows while it is mounted. */
export function AddComment({ at, onAdded, onClose }: AddCommentProps) {
  const store = useReportStore();
  const edit = useEdit('AddComment, getFinalContent');
  // Made once per mount, so a second try after a failed save carries the same uuid.
  const [uuid] = useState(newUuid);
  const [title, setTitle] = useState('');
  const [html, setHtml] = useState('');
  const [toTemplate, setToTemplate] = useState(false);
  const [isSaving, setSaving] = useState(false);

  const scroll = useRef<ScrollViewInstance>(null);
  const [focused, setFocused] = useState<'title' | 'text'>();
  useEffect(() => {
    if (!focused) return;
    const show = () =>
      focused === 'text' ? scroll.current?.scrollToEnd() : scroll.current?.scrollTo({ y: 0 });
    const timer = setTimeout(show, SCROLL_AFTER_FOCUS_MS);
    // Moving from title to text within the second cancels the first scroll, so only the box
    // focused last is scrolled to.
    return () => clearTimeout(timer);
  }, [focused]);

  const save = async () => {
    setSaving(true);
    const comment = newComment(uuid, title, html);
    // Must finish before the edit, which takes its result as second argument. With the box
    // unchecked that is an empty list.
    const alongside = toTemplate ? await addToLocalTemplate(documentOf(store.getState()), at, comment) : [];
    // On failure the sheet stays open with its input, and only the saving state is reset.
    if (!(await edit(addComment(at, comment, toTemplate), alongside))) return setSaving(false);
    onAdded(uuid);
    onClose();
  };
  return (
    <CommentSheet
      title="Add comment"
      hasInput={Boolean(title || html)}
      isSaving={isSaving}
      onSave={save}
      onClose={onClose}
      scrollRef={scroll}
      boxes={<SaveToTemplate at={at} checked={toTemplate} onChange={setToTemplate} />}
    >
      <TextInputWithLabel
        label="Title"
        value={title}
        onChange={setTitle}
        onFocus={() => setFocused('title')}
      />
      <CommentEditorForModal
        headerTitle="Text"
        initData=""
        iniFocus={false}
        onEditorFocus={() => setFocused('text')}
        helper={{ at, title, onTitle: setTitle }}
        onChange={setHtml}
      />
    </CommentSheet>
  );
}
