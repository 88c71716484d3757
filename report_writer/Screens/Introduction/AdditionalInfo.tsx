import { useState } from 'react';
import { PlainColorButton } from '../../Components/buttons/buttons';
import { CommentEditor } from '../../Components/HtmlEditor/CommentEditor';
import { Page } from '../../Components/page/Page';
import { useParams, useReportNavigation } from '../../navigation/hooks';
import { useDraft } from './useDraft';

/** The body of the additional-information category. Only SAVE saves. */
export function AdditionalInfo() {
  const { at } = useParams<'AdditionalInfo'>();
  const navigation = useReportNavigation();
  const draft = useDraft(at, 'AdditionalInfo, getFinalContent');
  const [isSaving, setSaving] = useState(false);

  const save = async () => {
    setSaving(true);
    const isSaved = await draft.save();
    setSaving(false);
    if (isSaved && navigation.isFocused()) navigation.goBack();
  };

  return (
    <Page
      title="Additional information"
      footer={<PlainColorButton name="SAVE" loading={isSaving} onItemClick={() => void save()} />}
    >
      <CommentEditor name="Additional information" initData={draft.initData} onChange={draft.setText} />
    </Page>
  );
}
