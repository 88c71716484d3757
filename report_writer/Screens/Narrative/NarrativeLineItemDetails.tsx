/*
 * Shows the comments of one line as a scrolling list of cards and opens the library or the comment
 * form above it. `useMoves` gives the order of the cards and the saving of moves, and
 * `useCentring` keeps a moved card in view. Text drafts and a changed order may both be waiting to
 * be saved, so they are saved before a sheet opens and when the screen is left. One state,
 * `sheet`, says which sheet is open, so there cannot be two at once.
 */
import { useEffect, useRef, useState } from 'react';
import { type LayoutChangeEvent, ScrollView, type ScrollViewInstance, StyleSheet, View } from 'react-native';
import { Theme } from '../../Assets/theme';
import { ButtonRow, PlainColorButton } from '../../Components/buttons/buttons';
import { commitDrafts } from '../../Components/inlineFields/useFieldDraft';
import { useSaveOnLeaving } from '../../Components/page/useSaveOnLeaving';
import { NoDataWithDescription } from '../../Components/text/NoData';
import type { Place } from '../../document/find';
import { GetTemplatesRW } from '../../sync/downloads';
import { AddCommentNarrative } from './AddCommentNarrative';
import { CommentLibrary } from './CommentLibrary';
import { NarrativeItemWithCheckbox } from './NarrativeItemWithCheckbox';
import { useMoves } from './useMoves';

interface NarrativeLineItemDetailsProps {
  at: Place;
  /** True hides the bar, for as long as a sheet is open. */
  changeBreadcrumbsView: (isHidden: boolean) => void;
}

/**
 * A form without `comment` writes a new one; with it, the form edits the comment of that uuid.
 */
type Sheet = { kind: 'library' } | { kind: 'form'; comment?: string };

/** The comments of a line of a narrative template. Give it another `key` for another line. */
export function NarrativeLineItemDetails({ at, changeBreadcrumbsView }: NarrativeLineItemDetailsProps) {
  const { uuids, moveItem, saveCommentReorder } = useMoves(at);
  // A line without comments starts with the library open. This is decided at mounting alone, so
  // removing the last comment later does not open it.
  const [sheet, setSheet] = useState<Sheet | undefined>(uuids.length ? undefined : { kind: 'library' });
  const { list, onListLayout, noteHeight, centre } = useCentring();

  useEffect(() => void GetTemplatesRW(), []);
  // Runs after each change of `sheet`, so the parent hears of opening and closing alike, and also
  // of a library that is open from the start.
  useEffect(() => changeBreadcrumbsView(sheet !== undefined), [sheet, changeBreadcrumbsView]);

  // Also handed to `useSaveOnLeaving`, so that leaving the screen and opening a sheet save the
  // same things.
  const saveWaiting = () => {
    commitDrafts();
    saveCommentReorder();
  };
  useSaveOnLeaving(saveWaiting);
  // Saves before the sheet is mounted: the form starts from the stored comment, and text still in
  // a draft would be missing from it.
  const open = (next: Sheet) => {
    saveWaiting();
    setSheet(next);
  };
  const close = () => setSheet(undefined);
  /** New comments head the list. */
  const showTop = () => list.current?.scrollTo({ y: 0 });
  // The download is started and not awaited, so the library opens at once with what is there.
  const goToCommentLibrary = () => {
    void GetTemplatesRW();
    open({ kind: 'library' });
  };

  return (
    <>
      <ButtonRow style={styles.bar}>
        <PlainColorButton
          name="+ NEW COMMENT"
          onItemClick={() => open({ kind: 'form' })}
          customStyle={styles.button}
        />
        <PlainColorButton
          name="COMMENT LIBRARY"
          onItemClick={goToCommentLibrary}
          customStyle={styles.button}
        />
      </ButtonRow>
      <ScrollView
        ref={list}
        onLayout={onListLayout}
        keyboardShouldPersistTaps="handled"
        style={styles.list}
        contentContainerStyle={styles.cards}
      >
        {uuids.length === 0 && <NoDataWithDescription textValue="No comments added." />}
        {uuids.map((uuid, index) => (
          <View
            key={uuid}
            onLayout={({ nativeEvent }) => noteHeight(uuid, nativeEvent.layout.height)}
            style={styles.page}
          >
            <NarrativeItemWithCheckbox
              line={at}
              uuid={uuid}
              isFirst={index === 0}
              isLast={index === uuids.length - 1}
              onMove={(step) => centre(uuid, moveItem(uuid, step))}
              onEdit={() => open({ kind: 'form', comment: uuid })}
            />
          </View>
        ))}
      </ScrollView>
      {sheet?.kind === 'library' && <CommentLibrary at={at} onAdded={showTop} close={close} />}
      {sheet?.kind === 'form' && (
        <AddCommentNarrative at={{ ...at, comment: sheet.comment }} onAdded={showTop} onClose={close} />
      )}
    </>
  );
}

/** Scrolls a moved card to the middle. It adds up heights, since the browser reports no change of position. */
function useCentring() {
  // These are refs and not state, because measuring a card need not draw the list again.
  const list = useRef<ScrollViewInstance>(null);
  const viewHeight = useRef(0);
  const heights = useRef(new Map<string, number>());
  return {
    list,
    onListLayout(event: LayoutChangeEvent) {
      viewHeight.current = event.nativeEvent.layout.height;
    },
    // Measured on the wrapper around the card, so its top padding of 12 is included and the
    // heights add up to true scroll positions.
    noteHeight: (uuid: string, height: number) => void heights.current.set(uuid, height),
    // `order` is the list after the move. With A 100 high, C 200 and B 300 in the order A, C, B,
    // the top of B is at 300. In a view of 500 there are 200 to spare, half goes above the card,
    // and the list scrolls to 200. A first card would give a negative value and stops at 0.
    centre(uuid: string, order: string[]) {
      const heightOf = (card: string) => heights.current.get(card) ?? 0;
      const top = order.slice(0, order.indexOf(uuid)).reduce((sum, card) => sum + heightOf(card), 0);
      // A card taller than the view keeps its arrows in sight.
      const y = Math.max(0, top - Math.max(0, viewHeight.current - heightOf(uuid)) / 2);
      // The timeout lets the press finish first, so that the scroll works on the list in its new
      // order.
      setTimeout(() => list.current?.scrollTo({ y, animated: true }));
    },
  };
}

const styles = StyleSheet.create({
  bar: { margin: 12 },
  button: { paddingHorizontal: 6 },
  list: { flex: 1, backgroundColor: Theme.BACKGROUND_GREY },
  cards: { paddingBottom: 24 },
  page: { paddingHorizontal: 12, paddingTop: 12 },
});
