/*
 * Shows a sheet that sends a title and two settings to the service and puts the answer into an
 * editable field. The text lives in local state until the user takes it with USE COMMENT, which
 * hands the comment and the current title to the caller. The remaining count comes from the report
 * document, not from this component, so it changes when the document does. Closing by the back
 * icon goes through a check for edits, while choosing a comment leaves it to the caller to unmount
 * the sheet.
 */
import { useRef, useState } from 'react';
import { type ScrollViewInstance, StyleSheet, View } from 'react-native';
import { useAskBeforeLoss } from '@/components/hooks/useAskBeforeLoss';
import { Icon } from '@/components/icons/Icon';
import { FormScroll } from '@/components/inputs/FormScroll';
import { PlainText } from '@/components/text/PlainText';
import { Fonts, Theme } from '../../Assets/theme';
import type { Place } from '../../document/find';
import { useDocument } from '../../store/hooks';
import { AddButton, PlainColorButton } from '../buttons/buttons';
import { CheckBox } from '../inputs/CheckBox';
import { TextInputWithLabel } from '../inputs/TextInputWithLabel';
import { CustomModalSmall } from '../modals/CustomModal';
import { useGeneratedComment } from './useGeneratedComment';

export interface AICommentProps {
  /** The line that the comment is for. */
  at: Place;
  /**
   * Only the starting value of the title field. A later change of this prop does not reach a sheet
   * that is already mounted.
   */
  commentTitle: string;
  /**
   * Receives the title as it stands in the sheet, which may differ from `commentTitle`. The sheet
   * does not call `closeAI` afterwards.
   */
  onSelectComment(generated: { comment: string; title: string }): void;
  closeAI(): void;
}

/** The sheet in which the service writes a comment from a title. Mount it while it is shown. */
export function AIComment({ at, commentTitle, onSelectComment, closeAI }: AICommentProps) {
  const [title, setTitle] = useState(commentTitle);
  const [isLonger, setLonger] = useState(false);
  const [includeRecommendation, setRecommendation] = useState(false);
  /** Undefined until the first answer. Its field stays when the user empties it. */
  const [comment, setComment] = useState<string>();
  const { loading, fetchComment } = useGeneratedComment(at);
  // Missing figures count as 0, so a report without them shows (0/0 left) and keeps the button
  // disabled.
  const [left, limit] = useDocument((report) => [report.limitLeft ?? 0, report.quotaLimit ?? 0] as const);
  // True only for text typed by the user since the last generated comment. Changes to the title or
  // the settings do not set it.
  const [isEdited, setEdited] = useState(false);
  const { closeAfterAsking } = useAskBeforeLoss(isEdited);
  const card = useRef<ScrollViewInstance>(null);
  // Marks a generated comment that has not been scrolled to yet. A ref is enough, since nothing
  // drawn depends on it.
  const isUnseen = useRef(false);

  const generate = async () => {
    const generated = await fetchComment({ title, isLonger, includeRecommendation });
    // Without a new text everything stays as it was, including a comment that the user has edited
    // and its edited mark.
    if (generated === undefined) return;
    // Set before the state change, because the scrolling waits for the content to grow, and that
    // happens only after the new text is drawn.
    isUnseen.current = true;
    setComment(generated);
    // The field now holds the service's words again, so closing loses nothing that the user typed.
    setEdited(false);
  };
  // Runs at every change of the content's size. The flag limits the scrolling to the first change
  // after an answer; without it, a field that grows during typing would also make the sheet jump
  // to its end.
  const showNewComment = () => {
    if (isUnseen.current) card.current?.scrollToEnd();
    isUnseen.current = false;
  };

  // The footer and the button look at the comment differently. The footer needs visible text:
  // undefined, empty or only spaces gives CANCEL. The button asks only whether there was an
  // answer, so after the user empties the field it still reads REGENERATE while the footer has
  // gone back to CANCEL.
  return (
    <CustomModalSmall
      isVisible
      aria-label="AI Comment Helper"
      showBackIcon
      disableSwipe
      onClose={() => closeAfterAsking(closeAI)}
      footer={
        comment?.trim() ? (
          <PlainColorButton name="USE COMMENT" onItemClick={() => onSelectComment({ comment, title })} />
        ) : (
          <AddButton name="CANCEL" onItemClick={closeAI} />
        )
      }
    >
      <FormScroll ref={card} onContentSizeChange={showNewComment} contentContainerStyle={styles.content}>
        <View style={styles.row}>
          <View style={styles.bulb}>
            <Icon name="MaterialCommunityIcons/lightbulb-on-outline" color={Theme.purple} />
          </View>
          <PlainText role="heading" style={styles.heading}>
            AI Comment Helper
          </PlainText>
          <PlainText style={styles.badge}>BETA</PlainText>
        </View>
        <PlainText style={styles.text}>
          Welcome to the comment helper. Tap to generate a new comment, and then edit it here.
        </PlainText>
        <View style={styles.card}>
          <TextInputWithLabel
            label="Title"
            value={title}
            onChange={setTitle}
            multiline={false}
            autoFocus={false}
          />
          <PlainText style={[styles.note, styles.hint]}>
            {'Be descriptive. The title is used as a prompt for the AI. '}
          </PlainText>
          <PlainText style={styles.text}>Settings</PlainText>
          <CheckBox name="Longer" checked={isLonger} onItemClick={setLonger} />
          <CheckBox
            name="Include recommendation"
            checked={includeRecommendation}
            onItemClick={setRecommendation}
          />
          <View style={[styles.row, styles.generate]}>
            <PlainColorButton
              name={comment === undefined ? 'GENERATE' : 'REGENERATE'}
              icon={comment === undefined || loading ? undefined : 'MaterialIcons/redo'}
              loading={loading}
              disabled={left <= 0}
              onItemClick={() => void generate()}
              customStyle={styles.button}
            />
            <PlainText aria-live="polite" style={styles.text}>{`(${left}/${limit} left)`}</PlainText>
          </View>
          {comment !== undefined && (
            <TextInputWithLabel
              label="Comment"
              value={comment}
              onChange={(text) => {
                setComment(text);
                // Marks the text as the user's own, so that the back icon goes through the
                // question before closing.
                setEdited(true);
              }}
              autoFocus={false}
              maxLength={100_000}
              inputViewStyle={styles.comment}
            />
          )}
          <PlainText style={styles.note}>
            Disclaimer: AI-generated comments are suggestions only. Please review and edit to ensure they meet
            your standards and requirements.
          </PlainText>
        </View>
      </FormScroll>
    </CustomModalSmall>
  );
}

/**
 * The negative top margin of `hint` pulls the note up towards the title field that it explains,
 * and its bottom margin sets it apart from the settings.
 */
const styles = StyleSheet.create({
  content: { paddingHorizontal: 16, gap: 12 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  bulb: { padding: 8, borderRadius: 20, backgroundColor: Theme.lavender },
  heading: { flexShrink: 1, fontFamily: Fonts.SemiBold, fontSize: 20, color: Theme.BLACK },
  badge: {
    paddingHorizontal: 6,
    paddingVertical: 2,
    borderRadius: 3,
    fontFamily: Fonts.Bold,
    fontSize: 11,
    color: Theme.White,
    backgroundColor: Theme.purple,
  },
  text: { fontSize: 14, color: Theme.DARK_GREY },
  card: { padding: 14, borderRadius: 6, backgroundColor: Theme.BG_GREY },
  note: { fontSize: 12, color: Theme.PRIMARY_GREY },
  hint: { marginTop: -16, marginBottom: 16 },
  generate: { marginTop: 8, marginBottom: 16 },
  button: { minWidth: 150, margin: 0 },
  comment: { minHeight: 120 },
});
