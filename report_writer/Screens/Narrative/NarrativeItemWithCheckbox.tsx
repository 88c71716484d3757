/*
 * Draws one comment of a line as a card with its move, edit and expand buttons, its text, its
 * summary and its media. The card gets a place and a uuid, reads the comment from the document and
 * writes changes back through `edit`; moving and opening the form are left to the parent. Open, it
 * shows the full fields and the media strip; collapsed, it shows a short form with chips and media
 * counts. Drafts in text fields live outside the document until they are committed, so they are
 * committed before the card is collapsed.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { PlainText } from '@/components/text/PlainText';
import { device } from '@/platform/device';
import { notices } from '@/platform/notices';
import { Theme } from '../../Assets/theme';
import { BorderLessButton } from '../../Components/buttons/buttons';
import { IconButton } from '../../Components/buttons/IconButton';
import { SummaryBox, SummaryChips } from '../../Components/inlineFields/SummaryBox';
import { type CommentFields, TextWithFields } from '../../Components/inlineFields/TextWithFields';
import { commitDrafts } from '../../Components/inlineFields/useFieldDraft';
import { MediaStrip } from '../../Components/media/MediaStrip';
import { Title } from '../../Components/text/titles';
import { findComment, type Place } from '../../document/find';
import { isVideo, mediaOf } from '../../document/media/items';
import {
  changeCommentVisibility,
  changeDropdowns,
  fillTextBox,
  isExpanded,
} from '../../document/narrative/changes';
import { addToReport, isInReport } from '../../document/narrative/selecting';
import { hasSummary } from '../../document/narrative/texts';
import { useDocument, useEdit } from '../../store/hooks';

/**
 * The card knows its neighbours just through `isFirst` and `isLast`, which switch off the arrow
 * that would lead out of the list.
 */
interface CardProps {
  line: Place;
  uuid: string;
  isFirst: boolean;
  isLast: boolean;
  /**
   * -1 moves the card one place up, 1 one place down.
   */
  onMove(step: -1 | 1): void;
  onEdit(): void;
}

/**
 * `commitDrafts` takes no card, so a press on one card also commits what was typed in another.
 */
function removeFocus() {
  commitDrafts();
  device.dismissKeyboard();
}

/**
 * Given to the long press of open cards; a collapsed card has no answer to it.
 */
const sayNoDrag = () =>
  notices.toast('The drag-and-drop feature is not available in expanded mode.', 'short');

/** A comment's card. It reads its own comment, so that a change draws no other card. */
export function NarrativeItemWithCheckbox({ line, uuid, isFirst, isLast, onMove, onEdit }: CardProps) {
  // The place of the comment itself, which the edits below need: the line with the uuid added.
  const at = { ...line, comment: uuid };
  const edit = useEdit('NarrativeItemWithCheckbox, updateMainJSON');
  const comment = useDocument((report) => findComment(report, at));
  // The comment can leave the document while the parent still lists it. This check stands after
  // the hooks, as React needs the same hooks to run at each draw.
  if (!comment) return null;

  const isOpen = isExpanded(comment);
  // A title of blanks becomes an empty string: the card then shows no title, and its label falls
  // back to 'Untitled'.
  const title = comment.title?.trim();
  const fields: CommentFields = {
    comment,
    // Edits are started and not awaited. The new value comes back through `useDocument`, so
    // nothing here keeps a copy of it.
    onDropdowns: (which, change) => void edit(changeDropdowns(at, which, change)),
    onTextBox: (which, box) => void edit(fillTextBox(at, which, box)),
  };
  // The drafts go first, because collapsing takes the open fields off the screen. In the other
  // order typed text could be lost with its field.
  const toggle = () => {
    removeFocus();
    void edit(changeCommentVisibility(at));
  };
  return (
    <View role="group" aria-label={title || 'Untitled'} style={styles.card}>
      {/* Behind the content and not around it: in the browser a click into a field would press it too. */}
      <Pressable
        aria-hidden
        tabIndex={-1}
        onPress={removeFocus}
        onLongPress={isOpen ? sayNoDrag : undefined}
        style={StyleSheet.absoluteFill}
      />
      <View style={styles.header}>
        <IconButton
          icon="MaterialIcons/arrow-upward"
          label="Move up"
          disabled={isFirst}
          onPress={() => onMove(-1)}
        />
        <IconButton
          icon="MaterialIcons/arrow-downward"
          label="Move down"
          disabled={isLast}
          onPress={() => onMove(1)}
        />
        <IconButton icon="MaterialIcons/edit" label="Edit comment" onPress={onEdit} style={styles.pencil} />
        <IconButton
          icon={isOpen ? 'MaterialIcons/expand-less' : 'MaterialIcons/expand-more'}
          label={isOpen ? 'Collapse' : 'Expand'}
          size={28}
          onPress={toggle}
        />
      </View>
      {!isInReport(comment) && (
        <View style={styles.outside}>
          <PlainText style={styles.outsideText}>Not in the report</PlainText>
          <BorderLessButton
            name="Add to report"
            icon="MaterialIcons/add"
            color={Theme.BLUE_TEXT}
            onItemClick={() => void edit(addToReport(at))}
            customStyle={styles.add}
            textStyle={styles.addText}
          />
        </View>
      )}
      <View style={styles.body}>
        {title ? (
          <Title name={title} numberOfLines={2} onPressText={toggle} customStyle={styles.title} />
        ) : null}
        <TextWithFields {...fields} which="comment" isCollapsed={!isOpen} />
        {isOpen && hasSummary(comment) ? <SummaryBox {...fields} /> : <SummaryChips comment={comment} />}
        {!isOpen && <MediaCounts at={at} />}
      </View>
      {isOpen && <MediaStrip target={{ type: 'comment', at }} style={styles.strip} />}
    </View>
  );
}

/**
 * For collapsed cards, where the strip is not drawn. It reads the media itself and draws nothing
 * when there are none.
 */
function MediaCounts({ at }: { at: Place }) {
  const items = useDocument((report) => mediaOf(report, { type: 'comment', at }));
  if (items.length === 0) return null;
  // What is not a video counts as a photo. Five items with two videos give '3 photos' and '2
  // videos'; a single video gives '1 video' and no entry for photos.
  const videos = items.filter(isVideo).length;
  const kinds = [
    { icon: 'MaterialIcons/image', word: 'photo', count: items.length - videos },
    { icon: 'MaterialIcons/videocam', word: 'video', count: videos },
  ] as const;
  return (
    <View style={styles.counts}>
      {kinds
        .filter(({ count }) => count > 0)
        .map(({ icon, word, count }) => (
          <View key={word} style={styles.count}>
            <Icon name={icon} size={18} color={Theme.PRIMARY_GREY} />
            <PlainText style={styles.countText}>{`${count} ${word}${count > 1 ? 's' : ''}`}</PlainText>
          </View>
        ))}
    </View>
  );
}

/**
 * The containers with 'box-none' take no presses themselves but leave them to their children. A
 * press on a blank spot so reaches the `Pressable` behind the content, which commits the drafts.
 * Without it these blocks would cover that area.
 */
const styles = StyleSheet.create({
  card: {
    borderWidth: 1,
    borderRadius: 10,
    borderColor: Theme.LIGHT_GREY_BORDER,
    backgroundColor: Theme.White,
  },
  header: { paddingHorizontal: 4, paddingTop: 2, flexDirection: 'row', pointerEvents: 'box-none' },
  pencil: { marginLeft: 'auto' },
  outside: {
    marginBottom: 12,
    paddingLeft: 16,
    paddingRight: 6,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    backgroundColor: Theme.LIGHT_BLUE,
    pointerEvents: 'box-none',
  },
  outsideText: { fontSize: 14, color: Theme.PRIMARY_GREY },
  add: { margin: 0, minHeight: 44 },
  addText: { fontSize: 14 },
  body: { paddingHorizontal: 16, paddingBottom: 14, gap: 10, pointerEvents: 'box-none' },
  title: { marginHorizontal: 0, marginTop: 0, marginBottom: 0 },
  strip: { paddingBottom: 10, borderTopWidth: 1, borderColor: Theme.LIGHT_GREY_BORDER },
  counts: { flexDirection: 'row', gap: 16, pointerEvents: 'none' },
  count: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  countText: { fontSize: 14, color: Theme.PRIMARY_GREY },
});
