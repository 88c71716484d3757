/*
 * Edits the rich text of one control of a line: the stored text seeds the editor, changes are held
 * as HTML in local state, and SAVE turns them into a document edit.
 */
import { useState } from 'react';
import { useSaveAndLeave } from '../../Components/actions/useSaveAndLeave';
import { CommentEditorForModal } from '../../Components/HtmlEditor/CommentEditorForModal';
import { findControl } from '../../document/find';
import { INFORMATION, setInformation } from '../../document/lines/answers';
import { textOf } from '../../document/lines/comments';
import { useParams } from '../../navigation/hooks';
import { useDocument } from '../../store/hooks';
import { EditorFrame } from './EditorFrame';

/** A line's extra information, as rich text. */
export function InformationEditor() {
  const { at } = useParams<'InformationEditor'>();
  const stored = useDocument((report) => textOf(findControl(report, at, INFORMATION)));
  // Missing until the editor reports a change: the stored text then stays as it is.
  const [html, setHtml] = useState<string>();
  // Compared with undefined, so emptying the text still counts as input.
  const { save, isSaving } = useSaveAndLeave('InformationEditor, getFinalContent', html !== undefined);
  return (
    <EditorFrame
      title="Information"
      description="Add extra information about the line. "
      button={{
        loading: isSaving,
        // Passing undefined leaves without an edit, so an untouched editor can't replace an answer
        // that came in meanwhile.
        onPress: () => save(html === undefined ? undefined : setInformation(at, html)),
      }}
    >
      <CommentEditorForModal headerTitle="Information" initData={stored} onChange={setHtml} />
    </EditorFrame>
  );
}
