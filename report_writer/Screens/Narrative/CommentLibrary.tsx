/*
 * Lets the user search the comment library, tick entries and put them into a line of the report.
 * The outer component waits for the master line and the tags, and holds the ticked entries because
 * its question before closing depends on them. The inner panel holds the filter and the dropdown
 * picks. On saving, `takeFromLibrary` gets the ticked entries together with `fill`, the same
 * function that puts the picks into the rows on screen.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { useAskBeforeLoss } from '@/components/hooks/useAskBeforeLoss';
import { useFetched } from '@/components/hooks/useFetched';
import { PlainColorButton } from '../../Components/buttons/buttons';
import { SearchBox } from '../../Components/inputs/SearchBox';
import { CustomModalSmall } from '../../Components/modals/CustomModal';
import { findCategory, findLine, listOf, type Place } from '../../document/find';
import { takeFromLibrary } from '../../document/narrative/changes';
import { isInReport } from '../../document/narrative/selecting';
import { type DropdownsChange, type WhichText, withDropdowns } from '../../document/narrative/texts';
import type { LineComment, NarrativeComment, NarrativeTag } from '../../document/types';
import type { LibraryComment } from '../../library/comments';
import { GetNarrativeTags } from '../../library/lists';
import { useDocument, useEdit } from '../../store/hooks';
import { useMasterLine } from '../../store/useMasterLine';
import { CommentItem } from './CommentItem';
import { CommentSelector } from './CommentSelector';
import { TagPicker } from './TagPicker';

interface CommentLibraryProps {
  at: Place;
  onAdded(): void;
  close(): void;
}

/** The company's comments, to be taken into the line `at`. It shows while it is mounted. */
export function CommentLibrary({ at, onAdded, close }: CommentLibraryProps) {
  // The panel is mounted once this and the tags are there. Its filter takes `preselected` as a
  // starting state, so mounting it earlier would lose the tags that arrive later.
  const master = useMasterLine(at);
  const { answer: tags = [], isLoading } = useFetched(GetNarrativeTags, undefined);
  // Kept out here and not in the panel, so that closing can ask first when something is ticked.
  const [chosen, setChosen] = useState<LibraryComment[]>([]);
  const { closeAfterAsking } = useAskBeforeLoss(chosen.length > 0);
  // The ids are put through `Number` before they are compared: a `tag_id` of '7' still matches the
  // tag with the id 7.
  const categoryTags = listOf<{ tag_id: number }>(master?.category?.category_tags);
  return (
    <CustomModalSmall
      isVisible
      fill
      disableSwipe
      title="Comment library"
      onClose={() => closeAfterAsking(close)}
    >
      {master !== undefined && !isLoading && (
        <Panel
          {...{ at, onAdded, close, chosen, setChosen }}
          tags={tags}
          preselected={tags.filter(({ id }) => categoryTags.some(({ tag_id }) => Number(tag_id) === id))}
        />
      )}
    </CustomModalSmall>
  );
}

/**
 * One pick in a dropdown, kept as a change to apply and not as a finished comment. The entries
 * that the search returns stay untouched.
 */
interface PickedValue {
  /** The entry's. */
  uuid: string;
  which: WhichText;
  change: DropdownsChange;
}

interface PanelProps extends CommentLibraryProps {
  tags: NarrativeTag[];
  preselected: NarrativeTag[];
  chosen: LibraryComment[];
  setChosen(chosen: LibraryComment[]): void;
}

function Panel({ at, onAdded, close, chosen, setChosen, tags, preselected }: PanelProps) {
  const edit = useEdit('CommentLibrary, saveSelection');
  const categoryName = useDocument((report) => findCategory(report, at)?.prompt);
  // Just the comments that count as in the report lock their rows. A preset that stands on the
  // line but is not in the report can still be ticked here, and so be added.
  const inReport = useDocument((report) =>
    listOf<LineComment>(findLine(report, at)?.comments)
      .filter(isInReport)
      .map(({ uuid }) => uuid),
  );
  // What stands in the search box. It reaches `filter`, and with it the list, when the search icon
  // is pressed or the tags change, not at each letter.
  const [typed, setTyped] = useState('');
  const [filter, setFilter] = useState({ categoryName, searchText: '', selectedTags: preselected });
  /** What was picked in the rows. A new search reads its rows anew. */
  const [picks, setPicks] = useState<PickedValue[]>([]);
  // Replays the picks for one comment in the order they were made, each on the result of the one
  // before. With picks X1, Y1, X2 the entry X gets X1 and then X2, and a comment without picks
  // comes back as it is.
  const fill = <Comment extends NarrativeComment>(comment: Comment) =>
    picks
      .filter(({ uuid }) => uuid === comment.uuid)
      .reduce((each, { which, change }) => withDropdowns(each, which, change), comment);

  // Compared by uuid and not by object, since a new search brings new objects for the same
  // entries.
  const isChosen = (entry: LibraryComment) => chosen.some(({ uuid }) => uuid === entry.uuid);
  // A ticked entry stays in `chosen` when a new filter no longer shows it. New ones go to the end,
  // so the list is in the order of ticking.
  const toggle = (entry: LibraryComment) =>
    setChosen(isChosen(entry) ? chosen.filter(({ uuid }) => uuid !== entry.uuid) : [...chosen, entry]);
  // The edit is awaited. If it does not succeed, the library stays open with its ticks and picks
  // for another try. After success it calls `close` directly: the entries are still in `chosen`,
  // and `closeAfterAsking` would ask about them.
  const saveSelection = async () => {
    if (!(await edit(takeFromLibrary(at, chosen, fill)))) return;
    onAdded();
    close();
  };

  return (
    <>
      <SearchBox
        value={typed}
        onChangeText={setTyped}
        // A new filter even for the same text: a download may have brought more.
        onpressSearchIcon={() => setFilter({ ...filter, searchText: typed })}
        customStyle={styles.search}
      />
      <TagPicker
        placeholder="Filter by tags"
        isFilterBytag
        offered={tags}
        chosen={filter.selectedTags}
        onChange={(selectedTags) => setFilter({ ...filter, searchText: typed, selectedTags })}
        customStyle={styles.tags}
      />
      <CommentSelector
        filter={filter}
        renderEntry={(entry) => (
          <CommentItem
            entry={fill(entry)}
            isChecked={isChosen(entry)}
            isLocked={inReport.includes(entry.uuid)}
            onSelectItem={() => toggle(entry)}
            onDropdowns={(which, change) => setPicks((old) => [...old, { uuid: entry.uuid, which, change }])}
          />
        )}
      />
      <PlainColorButton
        name={`ADD ( ${chosen.length} )`}
        disabled={chosen.length === 0}
        onItemClick={saveSelection}
      />
    </>
  );
}

const styles = StyleSheet.create({
  search: { paddingVertical: 0, borderBottomWidth: 0, backgroundColor: 'transparent' },
  tags: { marginHorizontal: 15 },
});
