import { useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { notices } from '@/platform/notices';
import { newUuid } from '@/platform/uuid';
import { Theme } from '../../Assets/theme';
import { BorderLessButton, PlainColorButton } from '../../Components/buttons/buttons';
import { IconButton } from '../../Components/buttons/IconButton';
import { CommentEditorForModal } from '../../Components/HtmlEditor/CommentEditorForModal';
import { CheckBox } from '../../Components/inputs/CheckBox';
import { TextInputWithLabel } from '../../Components/inputs/TextInputWithLabel';
import { CustomModalSmall } from '../../Components/modals/CustomModal';
import { Title } from '../../Components/text/titles';
import type { Place } from '../../document/find';
import { addComment, newComment } from '../../document/lines/comments';
import { addCommentToLibrary } from '../../library/comments';
import { addToLocalTemplate } from '../../library/masterLines';
import { documentOf, useEdit, useReportStore } from '../../store/hooks';
import { useMasterLine } from '../../store/useMasterLine';

interface AddCommentProps {
  at: Place;
  showSaveToLibrary?: boolean;
  onClose: () => void;
}

/** Writes a new comment for a line of a standard template. It shows while it is mounted. */
export function AddComment({ at, showSaveToLibrary = false, onClose }: AddCommentProps) {
  const store = useReportStore();
  const edit = useEdit('AddComment, getFinalContent');
  const isAvailableInTemplate = Boolean(useMasterLine(at)?.takesComments);
  const [uuid] = useState(newUuid);
  const [title, setTitle] = useState('');
  const html = useRef('');
  const [toTemplate, setToTemplate] = useState(false);
  const [toLibrary, setToLibrary] = useState(false);
  const [isSaving, setSaving] = useState(false);

  const save = async () => {
    setSaving(true);
    const comment = newComment(uuid, title, html.current);
    const alongside = toTemplate ? await addToLocalTemplate(documentOf(store.getState()), at, comment) : [];
    if (toLibrary)
      alongside.push(
        addCommentToLibrary({ uuid, title: comment.prompt, comment_text: comment.recommendation }),
      );
    if (await edit(addComment(at, comment, toTemplate), alongside)) onClose();
    else setSaving(false);
  };
  return (
    <CustomModalSmall
      isVisible
      fill
      disableSwipe
      showCloseIcon={false}
      aria-label="Add comment"
      onClose={onClose}
    >
      <View style={styles.bar}>
        <IconButton icon="MaterialIcons/close" label="Close" size={26} color={Theme.GREY} onPress={onClose} />
        <Title name="Add comment" customStyle={styles.heading} />
        <BorderLessButton name="SAVE" disabled={isSaving} onItemClick={save} customStyle={styles.topSave} />
      </View>
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
        <TextInputWithLabel label="Title" value={title} onChange={setTitle} />
        <CommentEditorForModal
          headerTitle="Text"
          initData=""
          iniFocus={false}
          helper={{ at, title, onTitle: setTitle }}
          onChange={(text) => {
            html.current = text;
          }}
        />
        <PlainColorButton name="SAVE" loading={isSaving} onItemClick={save} customStyle={styles.save} />
        <View style={styles.boxes}>
          <CheckBox
            name="Save to template"
            checked={toTemplate}
            onItemClick={
              isAvailableInTemplate ? setToTemplate : () => notices.toast('Action unavailable', 'short')
            }
            customStyleText={!isAvailableInTemplate && styles.unavailable}
          />
          {showSaveToLibrary && (
            <CheckBox name="Save to library" checked={toLibrary} onItemClick={setToLibrary} />
          )}
        </View>
      </ScrollView>
    </CustomModalSmall>
  );
}

const styles = StyleSheet.create({
  bar: { paddingHorizontal: 4, flexDirection: 'row', alignItems: 'center' },
  heading: { flex: 1, marginHorizontal: 4, marginTop: 0, marginBottom: 0 },
  topSave: { margin: 0 },
  content: { paddingHorizontal: 16, paddingTop: 8, paddingBottom: 24 },
  save: { marginHorizontal: 0, marginBottom: 6 },
  boxes: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 24 },
  unavailable: { color: Theme.DISABLED },
});
