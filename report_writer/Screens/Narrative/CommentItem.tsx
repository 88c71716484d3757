/*
 * Draws one library comment as a row with a checkbox, title, text, summary and tags. The parent
 * owns the tick and the dropdown values and hears of changes through `onSelectItem` and
 * `onDropdowns`; the row itself remembers just whether it was expanded by hand. A ticked or locked
 * row is open whatever that memory says.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Theme } from '../../Assets/theme';
import { IconButton } from '../../Components/buttons/IconButton';
import { SummaryBox } from '../../Components/inlineFields/SummaryBox';
import { type CommentFields, TextWithFields } from '../../Components/inlineFields/TextWithFields';
import { CheckBox } from '../../Components/inputs/CheckBox';
import { Chip } from '../../Components/lists/chips';
import { Title } from '../../Components/text/titles';
import { hasSummary } from '../../document/narrative/texts';
import type { LibraryComment } from '../../library/comments';

/**
 * `entry` is drawn as it comes, so the caller must have put the picked dropdown values into it
 * already.
 */
interface CommentItemProps extends Pick<CommentFields, 'onDropdowns'> {
  entry: LibraryComment;
  isChecked: boolean;
  /** It is in the report already. */
  isLocked: boolean;
  onSelectItem(): void;
}

/** A row of the comment library. */
export function CommentItem({ entry, isChecked, isLocked, onSelectItem, onDropdowns }: CommentItemProps) {
  // This counts for rows without a tick. A ticked row ignores it and shows no chevron.
  const [isExpanded, setExpanded] = useState(false);
  // A comment that is in the report looks ticked although it is not among the chosen ones.
  const isTicked = isChecked || isLocked;
  const isOpen = isTicked || isExpanded;
  const title = entry.title || 'Untitled';
  // Text and summary share these, so a locked row takes no dropdown input in either of them.
  const fields = { comment: entry, onDropdowns, fromLibrary: true, disabled: isLocked };
  const toggle = () => setExpanded(!isExpanded);
  return (
    <View role="group" aria-label={title} style={styles.row}>
      <CheckBox
        aria-label={title}
        checked={isTicked}
        disabled={isLocked}
        onItemClick={() => {
          // The title of a ticked row can still be pressed, which flips `isExpanded` unseen.
          // Resetting it here means that a row collapses when its tick is taken off, whatever was
          // pressed before.
          setExpanded(false);
          onSelectItem();
        }}
        customStyle={styles.box}
      />
      <View style={styles.body}>
        <View style={styles.head}>
          <Title
            name={title}
            numberOfLines={2}
            onPressText={toggle}
            customStyle={styles.title}
            customTextStyle={[styles.titleText, isLocked && styles.locked]}
          />
          {!isTicked && (
            <IconButton
              icon={isExpanded ? 'MaterialIcons/expand-less' : 'MaterialIcons/expand-more'}
              label={isExpanded ? 'Collapse' : 'Expand'}
              size={28}
              onPress={toggle}
              style={styles.chevron}
            />
          )}
        </View>
        <TextWithFields {...fields} which="comment" isCollapsed={!isOpen} />
        {isOpen && hasSummary(entry) && <SummaryBox {...fields} />}
        <View style={styles.tags}>
          {entry.tags.map(({ id, name, color }) => (
            <Chip key={id} text={name} color={color || undefined} />
          ))}
        </View>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { paddingTop: 4, paddingRight: 15, paddingBottom: 14, flexDirection: 'row', alignItems: 'flex-start' },
  box: { width: 52, justifyContent: 'center' },
  body: { flex: 1, gap: 8 },
  head: { minHeight: 44, marginBottom: -6, flexDirection: 'row', alignItems: 'center' },
  title: { flex: 1, marginHorizontal: 0, marginTop: 0, marginBottom: 0 },
  titleText: { fontSize: 18 },
  locked: { color: Theme.DISABLED },
  chevron: { marginRight: -10 },
  tags: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
});
