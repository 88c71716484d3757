/*
 * Edits a category's introductory text and its dropdowns through one draft, which useSaveOnLeaving
 * and the Back button both save. Back waits for the result and leaves only if the save succeeded;
 * otherwise the user chooses between editing on and leaving.
 */
import { notices } from '@/platform/notices';
import { CommentEditor } from '../../Components/HtmlEditor/CommentEditor';
import { Page } from '../../Components/page/Page';
import { useSaveOnLeaving } from '../../Components/page/useSaveOnLeaving';
import { useParams, useReportNavigation } from '../../navigation/hooks';
import { useDraft } from './useDraft';

/** The editor of a category's introductory text. Every way out saves. */
export function IntroductoryText() {
  const { at, is_narrative_template } = useParams<'IntroductoryText'>();
  const navigation = useReportNavigation();
  const draft = useDraft(at);
  useSaveOnLeaving(draft.save);

  const leave = () => {
    // The save or the alert may have taken a while. If the screen has been left meanwhile, going
    // back again would close the wrong one.
    if (navigation.isFocused()) navigation.goBack();
  };
  const saveAndLeave = async () => {
    // A falsy result means that the draft was not stored, so the screen stays open with the text
    // still in it.
    if (await draft.save()) return leave();
    notices.alert('Not saved', 'Your changes may be lost if you leave now.', [
      { text: 'Keep editing', style: 'cancel' },
      { text: 'Leave', style: 'destructive', onPress: leave },
    ]);
  };

  return (
    <Page title="Introductory text" goBack={() => void saveAndLeave()}>
      <CommentEditor
        name="Introductory text editor"
        initData={draft.initData}
        onChange={draft.setText}
        is_narrative_template={is_narrative_template === 1}
        fields={{
          dropdowns: draft.dropdowns,
          onChange: draft.changeDropdowns,
          onEditDropdown: () => void draft.saveDropdowns(),
        }}
      />
    </Page>
  );
}
