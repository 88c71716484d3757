/*
 * Lets the user reorder, rename, remove and add the templates of a report. Pending changes gather
 * in one local arrangement, which is laid over the document's templates for display and turned
 * into a single edit by DONE. An addition goes to the report first, and the returned keys are then
 * appended to the local order. One `sheet` state decides which menu, form or question is open.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useAskBeforeLoss } from '@/components/hooks/useAskBeforeLoss';
import { PlainText } from '@/components/text/PlainText';
import { notices } from '@/platform/notices';
import { Fonts, Theme } from '../../Assets/theme';
import { MenuRow } from '../../Components/actions/MenuRow';
import { MenuSheet } from '../../Components/actions/MenuSheet';
import { NameSheet } from '../../Components/actions/NameSheet';
import { IconButton } from '../../Components/buttons/IconButton';
import { LinkButton } from '../../Components/buttons/LinkButton';
import { ScrollingDragList } from '../../Components/DragList';
import { ConfirmBox } from '../../Components/modals/ConfirmBox';
import { Page } from '../../Components/page/Page';
import { live, templateKey } from '../../document/find';
import { type Arrangement, arranged } from '../../document/templates/arrangeTemplates';
import { arrangeWithUploads } from '../../media/copyWithUploads';
import { useReportNavigation } from '../../navigation/hooks';
import { documentOf, useDocument, useEdit, useGuid, useReportStore } from '../../store/hooks';
import { setUpFailed } from '../Templates/setUpFailed';
import { TemplateSheet } from '../Templates/TemplateSheet';
import { SubmitTemplateChanges } from './SubmitTemplateChanges';

/**
 * Holds the template's key, not the template, so the sheet shows the current name. The optional
 * undefined key lets `sheet?.key` be read without checking the kind first.
 */
type Sheet = { kind: 'add'; key?: undefined } | { kind: 'options' | 'rename' | 'delete'; key: string };

/** Order, names and removals wait for DONE. An added template is saved at once. */
export function ManageTemplates() {
  const navigation = useReportNavigation();
  const guid = useGuid();
  const store = useReportStore();
  const edit = useEdit('ManageTemplates, onPressDone');
  const templates = useDocument((report) => report.inspectiontemplates);
  // Undefined until the first change or addition; DONE then leaves without saving.
  const [arrangement, setArrangement] = useState<Arrangement>();
  const [sheet, setSheet] = useState<Sheet>();
  const [isSaving, setSaving] = useState(false);
  // Set by changes that wait for DONE and not by an addition, so leaving right after adding asks
  // nothing.
  const [hasInput, setHasInput] = useState(false);
  useAskBeforeLoss(hasInput && !isSaving);

  const current = arrangement ?? { order: [], names: {}, removed: [] };
  // Derived at each render from the document and the pending arrangement, so a rename or a new
  // order is visible before anything is saved.
  const shown = live(arranged(templates, current));
  const keys = shown.map(templateKey);
  // Undefined when the key isn't among the shown templates; the options, rename and delete sheets
  // then aren't drawn, even if `sheet` is still set.
  const selected = shown.find((template) => templateKey(template) === sheet?.key);
  const close = () => setSheet(undefined);
  // Replaces one part and keeps the others, so a rename doesn't lose a new order. Call it once per
  // event: two calls from the same render start from the same `current`, and the second would undo
  // the first.
  const change = (part: Partial<Arrangement>) => {
    setArrangement({ ...current, ...part });
    setHasInput(true);
  };

  // The error handler is the second argument of then, so it takes a failed submit but not an error
  // thrown by the success callback. After a failure the sheet isn't closed here.
  const add = (masterGuids: string[]) =>
    SubmitTemplateChanges(guid, masterGuids).then(
      (added) => {
        // Writes out the shown keys before the new ones, because the local order may still be
        // empty. With A and B shown and C added it becomes A, B, C.
        setArrangement({ ...current, order: [...keys, ...added] });
        close();
      },
      (error) => setUpFailed(error, '(RW) AddRemoveTemplateChanges', 'SubmitTemplateChanges()'),
    );

  const save = async (wanted: Arrangement) => {
    // Gets a function, not a document, so that the store's state is read at the time of the call
    // and not taken from this render. The edit then receives the change together with its uploads.
    const made = await arrangeWithUploads(() => documentOf(store.getState()), wanted);
    return edit(made.insert, made.uploads);
  };

  const done = async () => {
    setSaving(true);
    // A failed save stays on the page with the arrangement kept and DONE enabled again. After a
    // successful save, or with nothing to save, the page goes back, but just while it has the
    // focus: if the user left during the wait, goBack would close another screen.
    if (arrangement && !(await save(arrangement))) setSaving(false);
    else if (navigation.isFocused()) navigation.goBack();
  };

  const askToDelete = (key: string) => {
    // Counts the templates on screen, pending changes included. With one left, 1 > 1 is false, so
    // the toast appears and no question is asked.
    if (shown.length > 1) setSheet({ kind: 'delete', key });
    else notices.toast('You must have at least one template in your inspection.', 'short');
  };

  return (
    <Page title="Manage Templates" onPressDone={() => void done()} isDoneDisabled={isSaving}>
      <ScrollingDragList
        items={shown}
        keyOf={templateKey}
        nameOf={({ name }) => name}
        onReorder={(order) => change({ order })}
        gap={10}
        contentStyle={styles.list}
        renderItem={(template, handle) => (
          <View style={styles.row}>
            {handle}
            <PlainText numberOfLines={1} style={styles.name}>
              {template.name}
            </PlainText>
            <IconButton
              icon="Ionicons/ellipsis-horizontal-sharp"
              label={`Options for ${template.name}`}
              onPress={() => setSheet({ kind: 'options', key: templateKey(template) })}
            />
          </View>
        )}
        footer={
          <LinkButton name="Add template" onPress={() => setSheet({ kind: 'add' })} style={styles.add} />
        }
      />
      {sheet?.kind === 'add' && (
        <TemplateSheet isVisible title="Add templates" onSubmit={add} onClose={close} />
      )}
      {selected && sheet?.kind === 'options' && (
        <MenuSheet title={selected.name} onClose={close}>
          <MenuRow
            icon="MaterialCommunityIcons/pencil-outline"
            text="Rename template"
            onPress={() => setSheet({ ...sheet, kind: 'rename' })}
          />
          <MenuRow
            icon="MaterialCommunityIcons/trash-can-outline"
            text="Delete template"
            color={Theme.ERROR_RED}
            onPress={() => askToDelete(sheet.key)}
          />
        </MenuSheet>
      )}
      {selected && sheet?.kind === 'rename' && (
        <NameSheet
          title="Rename template"
          label="Template Name"
          blankText="Template name cannot be blank."
          name={selected.name}
          onSave={(name) => {
            // Stored under the template's key, so renaming the same one twice keeps the last name
            // and leaves other pending names in place.
            change({ names: { ...current.names, [sheet.key]: name } });
            return true;
          }}
          onClose={close}
        />
      )}
      {selected && sheet?.kind === 'delete' && (
        <ConfirmBox
          title={`Remove template “${selected.name}” from report?`}
          text="Are you sure you want to delete this template and all associated data?"
          action="DELETE TEMPLATE"
          onConfirm={() => change({ removed: [...current.removed, sheet.key] })}
          onClose={close}
        />
      )}
    </Page>
  );
}

const styles = StyleSheet.create({
  list: { width: '100%', maxWidth: 760, alignSelf: 'center', padding: 16 },
  row: {
    minHeight: 56,
    paddingHorizontal: 4,
    flexDirection: 'row',
    alignItems: 'center',
    borderWidth: 1,
    borderRadius: 8,
    borderColor: Theme.border_color,
    backgroundColor: Theme.White,
  },
  add: { paddingHorizontal: 0, marginTop: 8 },
  name: { flex: 1, fontFamily: Fonts.SemiBold, fontSize: 16, color: Theme.BLACK },
});
