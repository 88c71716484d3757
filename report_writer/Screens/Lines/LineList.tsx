/*
 * Lists the lines of a category as cards and owns the sheets that those cards open. Cards receive
 * one set of actions that take a line's uuid; an action navigates, calls the parent's menu or sets
 * the `sheet` state, from which the matching modal is drawn after the list. Adding a line raises a
 * counter, which starts a delayed scroll to the end. Inspection questions use the same list with
 * another card and without the head.
 */
import { useEffect, useMemo, useRef, useState } from 'react';
import { FlatList, StyleSheet } from 'react-native';
import { PlainColorButton } from '../../Components/buttons/buttons';
import { SearchBox } from '../../Components/inputs/SearchBox';
import { NoDataWithDescription } from '../../Components/text/NoData';
import { shownLines } from '../../document/categories/listing';
import { findCategory, findTemplate, type Place, type WhichControl } from '../../document/find';
import type { ReportLine } from '../../document/types';
import { useReportNavigation } from '../../navigation/hooks';
import { useDocument } from '../../store/hooks';
import { AddDescriptionModal } from './AddDescriptionModal';
import { AddLineModal } from './AddLineModal';
import { type CardActions, InspectionDetailsCard, LineItemCard } from './cards';
import { DropDownSelection } from './DropDownSelection';
import { AssignedRoles, TitleWithArrow } from './listHead';

const SCROLL_AFTER_ADDING_MS = 1000;

/**
 * One value stands for all the sheets, so two can't be open together. The union also makes sure
 * that an answer comes with its place, and choices with both place and control.
 */
type Sheet =
  { kind: 'add' } | { kind: 'answer'; at: Place } | { kind: 'choices'; at: Place; which: WhichControl };

interface LineListProps {
  /** Keeps its identity, or all cards draw again. */
  at: Place;
  /** The uuid of a fresh copy. */
  blinking: string | undefined;
  onMenu: (at: Place) => void;
}

/** The cards of a category, or the questions of "Inspection Details", with the sheets that they open. */
export function LineList({ at, blinking, onMenu }: LineListProps) {
  const navigation = useReportNavigation();
  const lines = useDocument((report) => shownLines(findCategory(report, at)));
  const flags = useDocument((report) => report.inspectorFlagList);
  const isDetails = useDocument((report) => findCategory(report, at)?.is_inspection_details === 1);
  const isNarrative = useDocument((report) => findTemplate(report, at)?.is_narrative_template === 1);
  // Stays empty unless the narrative search box is shown. An empty search matches each line, even
  // one without a prompt, because any string includes "". Case is ignored, so "roof" finds "Flat
  // Roof".
  const [search, setSearch] = useState('');
  const [sheet, setSheet] = useState<Sheet>();
  const close = () => setSheet(undefined);

  const list = useRef<FlatList<ReportLine>>(null);
  // A count, not a flag, so that a second addition is a new value and runs the effect again. Lines
  // added at 0 ms and 600 ms lead to one scroll at 1600 ms, since the cleanup cancels the first
  // timer.
  const [added, setAdded] = useState(0);
  useEffect(() => {
    // Zero means that nothing was added since mount, and the list then keeps its position.
    if (!added) return;
    const timer = setTimeout(() => list.current?.scrollToEnd(), SCROLL_AFTER_ADDING_MS);
    return () => clearTimeout(timer);
  }, [added]);

  // The cards are memoized and get this object as a prop, so a new one would draw them all again.
  // Typing a search or opening a sheet changes none of the dependencies by itself. React keeps
  // setSheet stable, so it needn't be listed.
  const actions = useMemo<CardActions>(
    () => ({
      open: (line) => navigation.navigate('LineItemDetails', { at: { ...at, line } }),
      comments: (line) =>
        navigation.navigate('LineItemDetails', { at: { ...at, line }, initRoute: 'Comments' }),
      camera: (line) => navigation.navigate('Media', { target: { type: 'details', at: { ...at, line } } }),
      menu: (line) => onMenu({ ...at, line }),
      choose: (line, which) => setSheet({ kind: 'choices', at: { ...at, line }, which }),
      answer: (line) => setSheet({ kind: 'answer', at: { ...at, line } }),
    }),
    [at, navigation, onMenu],
  );

  // Both candidates are defined at module level. A component created here would be a new type at
  // each render, and React would remount the cards.
  const Card = isDetails ? InspectionDetailsCard : LineItemCard;
  // Handed to the list as an element, not as an inline component, which would be remounted at each
  // render and cost the search box its focus while typing.
  const head = (
    <>
      {isNarrative && <SearchBox value={search} onChangeText={setSearch} />}
      <AssignedRoles at={at} />
      <TitleWithArrow
        name="Introductory text"
        isLarge={isNarrative}
        onPress={() => navigation.navigate(isNarrative ? 'IntroductoryTextView' : 'IntroductoryText', { at })}
      />
    </>
  );
  return (
    <>
      <FlatList
        ref={list}
        data={lines.filter(({ prompt }) => (prompt ?? '').toLowerCase().includes(search.toLowerCase()))}
        keyExtractor={({ uuid }) => uuid}
        renderItem={({ item }) => (
          <Card line={item} blinks={item.uuid === blinking} {...{ isNarrative, flags, actions }} />
        )}
        windowSize={9}
        keyboardShouldPersistTaps="handled"
        ListHeaderComponent={isDetails ? undefined : head}
        ListEmptyComponent={
          <NoDataWithDescription
            textValue="No lines found."
            subText="Tap the button below to create a new line for the category."
            ParentStyles={styles.empty}
          />
        }
        ListFooterComponent={<PlainColorButton name="+ Line" onItemClick={() => setSheet({ kind: 'add' })} />}
      />
      {sheet?.kind === 'add' && (
        <AddLineModal
          at={at}
          isInspectionDetail={isDetails}
          saveTrigger={() => setAdded((count) => count + 1)}
          onClose={close}
        />
      )}
      {sheet?.kind === 'answer' && <DropDownSelection at={sheet.at} onClose={close} />}
      {sheet?.kind === 'choices' && <AddDescriptionModal at={sheet.at} which={sheet.which} onClose={close} />}
    </>
  );
}

const styles = StyleSheet.create({ empty: { marginTop: 20, marginHorizontal: 16 } });
