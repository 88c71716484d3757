import type { ReactElement } from 'react';
import { FlatList, StyleSheet } from 'react-native';
import { LoadFailed } from '@/components/display/LoadFailed';
import { Spinner } from '@/components/display/Spinner';
import { usePagedList } from '@/components/hooks/usePagedList';
import { notices } from '@/platform/notices';
import { Theme } from '../../Assets/theme';
import { DividerMediumThick } from '../../Components/display/dividers';
import { NoDataWithDescription } from '../../Components/text/NoData';
import type { NarrativeTag } from '../../document/types';
import { type LibraryComment, readLibraryPage } from '../../library/comments';

interface Filter {
  categoryName: string | undefined;
  searchText: string;
  selectedTags: NarrativeTag[];
}

/** The rows of the first page carry the total. */
async function getComments({ selectedTags, ...filter }: Filter, page: number) {
  const tags = selectedTags.map(({ name }) => name);
  const { comments, total } = await readLibraryPage({ ...filter, tags, page: page + 1 });
  return comments.map((entry) => ({ entry, total }));
}

const Separator = () => <DividerMediumThick />;

interface CommentSelectorProps {
  /** Another one starts the list again. */
  filter: Filter;
  renderEntry(entry: LibraryComment): ReactElement;
}

export function CommentSelector({ filter, renderEntry }: CommentSelectorProps) {
  const { items, isLoading, hasFailed, loadMore, retry } = usePagedList(getComments, filter);
  // A download between two pages shifts the rows, so that one can come twice.
  const entries = [...new Map(items.map(({ entry }) => [entry.uuid, entry])).values()];
  const onEndReached = () => {
    if (isLoading || hasFailed || items.length >= (items[0]?.total ?? 0)) return;
    notices.toast('Loading more comments', 'short');
    loadMore();
  };
  return (
    <FlatList
      // The first rows mount a new list: in the browser an empty one that gets rows can miss a scroll to their end, and
      // the next page would not come.
      key={String(entries.length > 0)}
      data={entries}
      keyExtractor={({ uuid }) => uuid}
      renderItem={({ item }) => renderEntry(item)}
      ItemSeparatorComponent={Separator}
      ListEmptyComponent={
        isLoading || hasFailed ? undefined : <NoDataWithDescription textValue="No comments in library." />
      }
      ListFooterComponent={
        hasFailed ? (
          <LoadFailed onRetry={retry} />
        ) : isLoading ? (
          <Spinner aria-label="Loading" color={Theme.SECONDARY_BLUE} style={styles.spinner} />
        ) : undefined
      }
      onEndReached={onEndReached}
      onEndReachedThreshold={0.5}
      keyboardShouldPersistTaps="handled"
      style={styles.list}
    />
  );
}

const styles = StyleSheet.create({
  list: { flex: 1, borderTopWidth: 1, borderBottomWidth: 1, borderColor: Theme.LIGHT_GREY_BORDER },
  spinner: { margin: 16 },
});
