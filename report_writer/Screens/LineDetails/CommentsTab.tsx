/*
 * Lists a line's comments and lets each be ticked, rated, located and given media in place. The
 * tab reads the comments, the ratings and the location setting from the document and hands them to
 * the rows. A row writes its tick back through `useEdit`, and the changed document then comes down
 * again as props. Its other answers are edited on screens opened with the comment's own place.
 * After an addition, the tab moves the scroll position, and on the web also the focus, to the new
 * comment.
 */
import { type ComponentRef, memo, type Ref, useEffect, useMemo, useRef } from 'react';
import { Platform, type ScrollViewInstance, StyleSheet, View } from 'react-native';
import { PlainText } from '@/components/text/PlainText';
import { Fonts, Theme } from '../../Assets/theme';
import { PlainColorButton } from '../../Components/buttons/buttons';
import { IconButton } from '../../Components/buttons/IconButton';
import { Touchable } from '../../Components/buttons/Touchable';
import { Divider } from '../../Components/display/dividers';
import { CheckMark } from '../../Components/inputs/CheckBox';
import { RatingChip } from '../../Components/lines/RatingChip';
import { MediaStrip } from '../../Components/media/MediaStrip';
import { NoDataWithDescription } from '../../Components/text/NoData';
import { changeComment } from '../../document/change';
import { controlIn, findLine, findTemplate, live, type Place } from '../../document/find';
import { plainText } from '../../document/inlineFields/storedText';
import { ratingChips, textOf } from '../../document/lines/comments';
import { isDisabled } from '../../document/lines/lineCard';
import type { ReportComment, ReportRating } from '../../document/types';
import { useReportNavigation } from '../../navigation/hooks';
import { useDocument, useEdit } from '../../store/hooks';
import { RefreshedList } from '../Categories/RefreshedList';
import { Answer, NO_LOCATION, SubItemWithDescription } from './rows';

interface CommentsTabProps {
  /**
   * The place of the line alone. Each row adds its comment's uuid to it.
   */
  at: Place;
  /** The uuid of the comment that was added last. It stands at the head of the list. */
  added: string | undefined;
  /**
   * Only asks for the sheet to open. The new comment comes back later through `added`.
   */
  onAdd: () => void;
}

/** The comments of a line of a standard template. */
export function CommentsTab({ at, added, onAdd }: CommentsTabProps) {
  const list = useRef<ScrollViewInstance>(null);
  // Attached to the check box of the row whose uuid equals `added`, and to no row while nothing
  // was added.
  const newest = useRef<ComponentRef<typeof View>>(null);
  useEffect(() => {
    if (!added) return;
    // The sheet first gives the focus back to "+ NEW COMMENT", at the foot of the list.
    const timer = setTimeout(() => {
      // Focus goes first because a browser may scroll to the focused element. The scroll after it
      // then settles the list at its top.
      if (Platform.OS === 'web') newest.current?.focus();
      list.current?.scrollTo({ y: 0 });
    });
    // Drops the pending move when the tab unmounts or another comment is added before it has run.
    return () => clearTimeout(timer);
  }, [added]);
  // A line that isn't found gives `live` undefined. The result is read below with `length` and
  // `map` and no check, so it has to be a list then too.
  const comments = useDocument((report) => live(findLine(report, at)?.comments));
  const ratings = useDocument((report) => findTemplate(report, at)?.rating_data);
  // Only the exact number 1 turns locations off. A template without the field, or one that isn't
  // found, counts as having them.
  const hasLocations = useDocument((report) => findTemplate(report, at)?.is_hip_template !== 1);
  return (
    <RefreshedList ref={list}>
      {comments.length === 0 && (
        <NoDataWithDescription
          textValue="No comments yet."
          subText="Tap the button below to create a new comment for the line."
          ParentStyles={styles.empty}
        />
      )}
      {comments.map((comment) => (
        <ItemWithCheckbox
          key={comment.uuid}
          ref={comment.uuid === added ? newest : undefined}
          line={at}
          {...{ comment, ratings, hasLocations }}
        />
      ))}
      <PlainColorButton name="+ NEW COMMENT" onItemClick={onAdd} />
    </RefreshedList>
  );
}

/**
 * These are passed one by one rather than as one object, because `memo` compares each prop by
 * identity and a fresh wrapper object would redraw the rows each time.
 */
interface RowProps {
  line: Place;
  comment: ReportComment;
  /** The template's. */
  ratings: ReportRating[] | undefined;
  /**
   * When false, a chosen comment shows no location box, whatever its own controls say.
   */
  hasLocations: boolean;
  /** Of its check box. */
  ref?: Ref<ComponentRef<typeof View>>;
}

/**
 * An unchosen comment shows its name, text and rating chips. A chosen one moves the chips into a
 * "Rating" box and adds the location and media below.
 */
const ItemWithCheckbox = memo(function ItemWithCheckbox({
  line,
  comment,
  ratings,
  hasLocations,
  ref,
}: RowProps) {
  const navigation = useReportNavigation();
  const edit = useEdit('ItemWithCheckbox, onSelect');
  // Narrows the line's place to this comment. The tick, the editors and the media strip all use
  // it, so they address the same comment.
  const at = { ...line, comment: comment.uuid };
  // The conversion from stored text runs again only when the recommendation itself changes, not on
  // each tick.
  const text = useMemo(() => plainText(comment.recommendation), [comment.recommendation]);
  // An empty prompt falls through as a missing one does. With prompt "" and text "Loose tile" the
  // row is named "Loose tile", and the text is not drawn a second time below. With both empty it
  // is "Untitled".
  const name = comment.prompt || text || 'Untitled';
  // `Number` lets 1 and "1" both count as chosen, while null gives 0 and undefined gives NaN, so
  // neither does. A tap writes the number 0 or 1.
  const isChosen = Number(comment.is_selected) === 1;
  const location = controlIn(comment.comment_input_controls, { type: 'Location' });
  const media = controlIn(comment.comment_input_controls, { type: 'Media' });
  // Built once and drawn in one of two places, depending on `isChosen`. Without chips, an unchosen
  // row says "No Rating" and a chosen one shows the hint.
  const chips = ratingChips(comment, ratings).map((chip) => <RatingChip key={chip.name} {...chip} />);
  return (
    <View role="group" aria-label={name} style={styles.comment}>
      <View style={styles.head}>
        <Touchable
          ref={ref}
          role="checkbox"
          aria-label={name}
          aria-checked={isChosen}
          onPress={() => edit(changeComment(at, (now) => ({ ...now, is_selected: isChosen ? 0 : 1 })))}
          style={styles.tick}
        >
          <CheckMark checked={isChosen} />
          <View style={styles.texts}>
            <PlainText numberOfLines={2} style={comment.prompt ? styles.title : styles.untitled}>
              {name}
            </PlainText>
            {comment.prompt && text ? (
              <PlainText numberOfLines={2} style={styles.text}>
                {text}
              </PlainText>
            ) : null}
            {!isChosen && (
              <View style={styles.chips}>
                {chips.length > 0 ? (
                  chips
                ) : (
                  <RatingChip name="No Rating" color={Theme.LIGHT_GREY} isInSummary={false} />
                )}
              </View>
            )}
          </View>
        </Touchable>
        <IconButton
          icon="MaterialIcons/edit"
          label={`Edit ${name}`}
          color={isChosen ? Theme.SECONDARY_BLUE : 'transparent'}
          onPress={() => navigation.navigate('CommentDetails', { at })}
          style={styles.edit}
        />
      </View>
      {isChosen && (
        <>
          <SubItemWithDescription title="Rating" onPressItem={() => navigation.navigate('AddRating', { at })}>
            {chips.length > 0 ? chips : <Answer hint="Add a comment rating" />}
          </SubItemWithDescription>
          {hasLocations && !isDisabled(location) && (
            <SubItemWithDescription
              title={location?.prompt ?? 'Location'}
              onPressItem={() => navigation.navigate('LocationSelection', { at })}
            >
              <Answer text={textOf(location)} hint={NO_LOCATION} />
            </SubItemWithDescription>
          )}
          {!isDisabled(media) && (
            <>
              <Divider customStyle={styles.rule} />
              <MediaStrip target={{ type: 'comment', at }} />
            </>
          )}
        </>
      )}
    </View>
  );
});

/**
 * `tick` takes the width that the edit button leaves, so a press on the name or the text also
 * toggles the check box. The button keeps its place when its icon is transparent, so ticking
 * doesn't shift the text.
 */
const styles = StyleSheet.create({
  empty: { marginTop: 20, marginHorizontal: 16 },
  comment: { borderBottomWidth: 8, borderColor: Theme.DIVIDER },
  head: { flexDirection: 'row' },
  tick: { flex: 1, paddingLeft: 16, paddingVertical: 14, flexDirection: 'row', gap: 12 },
  texts: { flex: 1 },
  title: { fontFamily: Fonts.SemiBold, fontSize: 18, lineHeight: 24, color: Theme.BLACK },
  untitled: { fontSize: 16, lineHeight: 24, color: Theme.BLACK },
  text: { marginTop: 2, fontSize: 15, lineHeight: 21, color: Theme.PRIMARY_GREY },
  chips: { marginTop: 8, flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  rule: { marginHorizontal: 16, marginVertical: 0, backgroundColor: Theme.LIGHT_GREY_BORDER },
  edit: { marginTop: 4, marginRight: 4 },
});
