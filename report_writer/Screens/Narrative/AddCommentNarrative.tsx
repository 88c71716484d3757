/*
 * Draws the sheet in which one narrative comment is written or changed: title, text, tags, summary
 * ratings and summary text. `useCommentForm` holds the values, the errors and the saving, and the
 * inputs here hand its `change` a function that returns just the parts to replace. Saving,
 * removing and closing go back through the same hook, which gets the caller's `onAdded` and
 * `onClose`. Whether a comment can be removed is read from the report itself and not from the
 * form.
 */
import { useRef, useState } from 'react';
import { type ScrollViewInstance, StyleSheet } from 'react-native';
import { useFetched } from '@/components/hooks/useFetched';
import { Theme } from '../../Assets/theme';
import { BorderLessButton } from '../../Components/buttons/buttons';
import { CommentEditorForModal } from '../../Components/HtmlEditor/CommentEditorForModal';
import type { TextProps } from '../../Components/HtmlEditor/Editor';
import { CheckBox } from '../../Components/inputs/CheckBox';
import { TextInputWithLabel } from '../../Components/inputs/TextInputWithLabel';
import { CommentSheet, SaveToTemplate } from '../../Components/lines/CommentSheet';
import { ConfirmBox } from '../../Components/modals/ConfirmBox';
import { findComment, type Place } from '../../document/find';
import { isInReport } from '../../document/narrative/selecting';
import type { WhichText } from '../../document/narrative/texts';
import { GetNarrativeTags, GetSummaryRatings } from '../../library/lists';
import { useDocument } from '../../store/hooks';
import { TagPicker } from './TagPicker';
import { useCommentForm } from './useCommentForm';

interface AddCommentNarrativeProps {
  at: Place;
  onAdded: () => void;
  onClose: () => void;
}

/** Edits the comment that `at` names, or writes a new one for its line. It shows while it is mounted. */
export function AddCommentNarrative({ at, onAdded, onClose }: AddCommentNarrativeProps) {
  const scroll = useRef<ScrollViewInstance>(null);
  // `opened` is what the form started with. `change` must give a new object for `form`, as
  // `hasInput` compares the two by identity. A refused save scrolls to the top, where the title
  // and its error mark are; the user may be far below at the summary.
  const { opened, form, change, copies, setCopies, errors, clearError, isSaving, save, remove } =
    useCommentForm(at, { onAdded, onClose, onRefused: () => scroll.current?.scrollTo({ y: 0 }) });
  const tags = useFetched(GetNarrativeTags, undefined).answer;
  const ratings = useFetched(GetSummaryRatings, undefined).answer;
  const [isAsking, setAsking] = useState(false);
  const isEditMode = at.comment !== undefined;
  // It asks the stored comment, so unsaved input has no say. A comment that stands on the line but
  // is not in the report gives false, and the remove button stays away.
  const canRemove = useDocument((report) => {
    const comment = findComment(report, at);
    return comment !== undefined && isInReport(comment);
  });

  // The comment editor's `helper` gets this function too, so a title set from there clears the
  // error in the same way. Title and comment text share the one error `words`, and input in either
  // takes the mark off both.
  const setTitle = (title: string) => {
    change(() => ({ title }));
    clearError('words');
  };
  // The props for one of the two texts. `initData` comes from `opened` and not from `form`, so
  // typing does not hand the editor a new starting text at each change.
  const editorOf = (which: WhichText): TextProps => ({
    initData: opened[which].text,
    iniFocus: false,
    // The old value is spread first, because `change` replaces the whole entry under `which`:
    // without it new text would drop the dropdown values.
    onChange: (text) => change((old) => ({ [which]: { ...old[which], text } })),
    fields: {
      dropdowns: form[which].dropdowns,
      // `next` is a function from the old dropdown values to the new ones. It runs inside
      // `change`, on the latest form, so two picks in quick succession build on each other.
      onChange: (next) =>
        change((old) => ({ [which]: { ...old[which], dropdowns: next(old[which].dropdowns) } })),
    },
  });

  return (
    <CommentSheet
      title={isEditMode ? 'Edit comment' : 'Add comment'}
      hasInput={form !== opened}
      isSaving={isSaving}
      onSave={save}
      onClose={onClose}
      scrollRef={scroll}
      boxes={
        !isEditMode && (
          <>
            <CheckBox
              name="Save to library"
              checked={copies.toLibrary}
              onItemClick={(toLibrary) => setCopies({ ...copies, toLibrary })}
            />
            <SaveToTemplate
              at={at}
              checked={copies.toTemplate}
              onChange={(toTemplate) => setCopies({ ...copies, toTemplate })}
            />
          </>
        )
      }
    >
      <TextInputWithLabel
        label="Title"
        value={form.title}
        onChange={setTitle}
        aria-invalid={errors.words}
        labelStyle={errors.words && styles.wrongLabel}
        inputViewStyle={errors.words && styles.wrongFrame}
      />
      <CommentEditorForModal
        {...editorOf('comment')}
        headerTitle="Comment"
        hasError={errors.words}
        onEditorFocus={() => clearError('words')}
        helper={{ at, title: form.title, onTitle: setTitle }}
      />
      <TagPicker
        label="Tags"
        placeholder="Add tags"
        offered={tags}
        chosen={form.tags}
        onChange={(chosen) => {
          // The picker reports the full list of chosen tags, so it replaces the old one and is not
          // merged with it.
          change(() => ({ tags: chosen }));
          clearError('tags');
        }}
        labelStyle={[styles.label, errors.tags && styles.wrongLabel]}
        customDropdownStyle={errors.tags && styles.wrongFrame}
      />
      <TagPicker
        label="Summary Section"
        placeholder="Select Rating"
        search={false}
        offered={ratings}
        chosen={form.summaries}
        onChange={(summaries) => change(() => ({ summaries }))}
        labelStyle={styles.label}
        customStyle={styles.ratings}
      />
      <CommentEditorForModal {...editorOf('summary')} headerTitle="Summary Comment" />
      {canRemove && (
        <BorderLessButton
          name="REMOVE FROM REPORT"
          icon="MaterialCommunityIcons/trash-can-outline"
          color={Theme.RUBY}
          onItemClick={() => setAsking(true)}
          customStyle={styles.remove}
          textStyle={styles.removeText}
        />
      )}
      {isAsking && (
        <ConfirmBox title="Delete comment from report?" onConfirm={remove} onClose={() => setAsking(false)} />
      )}
    </CommentSheet>
  );
}

const styles = StyleSheet.create({
  label: { fontSize: 14, letterSpacing: 0, textTransform: 'none', color: Theme.DARK_GREY },
  wrongLabel: { color: Theme.ERROR_RED },
  wrongFrame: { borderColor: Theme.ERROR_RED },
  ratings: { marginTop: 4, marginBottom: 16 },
  remove: { marginHorizontal: 0, marginTop: 10, marginBottom: 0 },
  removeText: { fontSize: 13 },
});
