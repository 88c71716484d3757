/*
 * Edits one text of a category as a draft, and writes it to the report when SAVE is pressed.
 */
import { useState } from 'react';
import { useSaveAndLeave } from '../../Components/actions/useSaveAndLeave';
import { PlainColorButton } from '../../Components/buttons/buttons';
import { CommentEditor } from '../../Components/HtmlEditor/CommentEditor';
import { Page } from '../../Components/page/Page';
import { introductionOf, saveIntroduction } from '../../document/categories/introduction';
import { useParams } from '../../navigation/hooks';
import { documentOf, useReportStore } from '../../store/hooks';

/** The body of the additional-information category. Only SAVE saves. */
export function AdditionalInfo() {
  const { at } = useParams<'AdditionalInfo'>();
  const store = useReportStore();
  // Read once on opening, and not followed afterwards, so that saveIntroduction can compare the
  // draft with what the user started from.
  const [opened] = useState(() => introductionOf(documentOf(store.getState()), at));
  const [edited, setEdited] = useState(opened);
  // Compares objects, not texts. Each change makes a new object, so typing a letter and deleting
  // it again still counts as edited, while an untouched page does not.
  const { save, isSaving } = useSaveAndLeave('AdditionalInfo, getFinalContent', edited !== opened);
  return (
    <Page
      title="Additional information"
      footer={
        <PlainColorButton
          name="SAVE"
          loading={isSaving}
          onItemClick={() => void save(saveIntroduction(at, opened, edited))}
        />
      }
    >
      <CommentEditor
        name="Additional information"
        initData={opened.text}
        onChange={(text) => setEdited({ ...opened, text })}
      />
    </Page>
  );
}
