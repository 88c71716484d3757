import { useNavigation } from '@react-navigation/native';
import { FlashList } from '@shopify/flash-list';
import { useCallback, useEffect, useMemo, useRef } from 'react';
import { Platform, StyleSheet, View } from 'react-native';
import { LoadFailed } from '@/components/display/LoadFailed';
import { Spinner } from '@/components/display/Spinner';
import { useInternetStatus } from '@/components/hooks/useInternetStatus';
import { useNow } from '@/components/hooks/useNow';
import { usePagedList } from '@/components/hooks/usePagedList';
import { QavText } from '@/components/text/QavText';
import { INSPECTION_SEARCH_TAB } from '@/foundation/constants/appConstants';
import { BODY_REGULAR, SUB_BODY_SEMI_BOLD, SUB_TITLE_SEMI_BOLD } from '@/foundation/constants/componentTypes';
import type { Moment } from '@/foundation/format/dates';
import { dayTitle } from '@/foundation/format/dayGroups';
import { useIsShown } from '@/navigation/headers/TopTabs';
import { useKeptPlace } from '@/navigation/headers/useKeptPlace';
import type { Navigation } from '@/navigation/moves';
import type { InspectionSearchRecord, SearchFilters } from '@/orders/search/fastSearch';
import { listedAppointments, type ResultPage, searchedAppointments } from '@/orders/search/resultPages';
import { type ResultRow, resultRows } from '@/orders/search/resultRows';
import { useAppDispatch } from '@/store/selectors';
import { siteColors } from '@/styles/appColors';
import { InspectionSearchAgendaCard } from './InspectionSearchAgendaCard';
import { openRecord } from './openRecord';

const { ME, ALL, CUSTOM, SEARCH } = INSPECTION_SEARCH_TAB;

const STICKY_HEADERS = { useNativeDriver: Platform.OS !== 'web' };

const views = {
  [ME]: { source: listedAppointments, person: 'client' },
  [ALL]: { source: listedAppointments, person: 'inspector' },
  [CUSTOM]: { source: listedAppointments, person: 'inspector' },
  [SEARCH]: { source: searchedAppointments, person: 'client' },
} as const;

interface ResultListProps {
  tab: keyof typeof views;
  /** Another object starts the list again, also one with the same values. */
  filters: SearchFilters;
}

/** The upcoming and the past appointments of one view of the Inspections tab. */
export function ResultList({ tab, filters }: ResultListProps) {
  const { source, person } = views[tab];
  const pages = usePagedList<SearchFilters, ResultPage>(async (asked, _, before) => {
    const page = await source(asked, before.at(-1));
    return page ? [page] : [];
  }, filters);
  useOnReturn(pages.refreshAll);
  const place = useKeptPlace<ResultRow>(filters);
  const rows = useMemo(() => resultRows(pages.items), [pages.items]);
  const sections = useMemo(
    () => rows.flatMap(({ kind }, index) => (kind === 'section' ? [index] : [])),
    [rows],
  );

  const dispatch = useAppDispatch();
  const navigation = useNavigation<Navigation>();
  const open = useCallback(
    (record: InspectionSearchRecord) => void dispatch(openRecord(navigation, record)),
    [dispatch, navigation],
  );
  const renderRow = useCallback(
    ({ item }: { item: ResultRow }) =>
      item.kind === 'record' ? (
        <InspectionSearchAgendaCard record={item.record} person={person} onPress={open} />
      ) : (
        <View style={styles[item.kind]}>
          <QavText role="heading" type={item.kind === 'day' ? SUB_BODY_SEMI_BOLD : SUB_TITLE_SEMI_BOLD}>
            {item.kind === 'day' ? dayTitle(item.day) : item.title}
          </QavText>
        </View>
      ),
    [person, open],
  );

  const hasRecords = rows.length > sections.length;
  return (
    <View style={styles.page}>
      {pages.hasFailed && <SearchFailed onRetry={pages.retry} namesSearchTab={tab !== SEARCH} />}
      {tab === CUSTOM && !hasRecords ? (
        !pages.hasFailed && <ListNote text={rows.length > 0 ? 'No inspections' : 'Loading...'} />
      ) : rows.length === 0 ? (
        !pages.hasFailed && <Footer isLoading />
      ) : (
        <FlashList
          {...place}
          data={rows}
          renderItem={renderRow}
          keyExtractor={({ key }) => key}
          getItemType={({ kind }) => kind}
          stickyHeaderIndices={sections}
          stickyHeaderConfig={STICKY_HEADERS}
          // Later pages of the text search add upcoming rows above the visible ones.
          maintainVisibleContentPosition={{ disabled: true }}
          keyboardShouldPersistTaps="handled"
          keyboardDismissMode="on-drag"
          onEndReached={pages.loadMore}
          onEndReachedThreshold={0.1}
          ListFooterComponent={<Footer isLoading={pages.isLoading || pages.isRefreshing} />}
        />
      )}
    </View>
  );
}

/** Runs when the page comes into view again or a new day begins, not when it is first shown. */
function useOnReturn(run: () => void) {
  const isShown = useIsShown();
  const today = useNow('day');
  /** Nothing while the page is out of view. */
  const shownDay = useRef<Moment | undefined>(today);
  useEffect(() => {
    if (isShown && shownDay.current !== today) run();
    shownDay.current = isShown ? today : undefined;
  }, [isShown, today, run]);
}

function SearchFailed({ onRetry, namesSearchTab }: { onRetry: () => void; namesSearchTab: boolean }) {
  const { online } = useInternetStatus();
  return (
    <View>
      <LoadFailed onRetry={onRetry} />
      {namesSearchTab && online === false && (
        <QavText type={BODY_REGULAR} style={styles.hint}>
          The Search tab still works without a connection.
        </QavText>
      )}
    </View>
  );
}

export const ListNote = ({ text }: { text: string }) => (
  <QavText role="status" type={BODY_REGULAR} style={styles.note}>
    {text}
  </QavText>
);

const Footer = ({ isLoading }: { isLoading: boolean }) => (
  <View style={styles.footer}>
    {isLoading && <Spinner aria-label="Loading" color={siteColors.blue500} />}
  </View>
);

const styles = StyleSheet.create({
  page: { flex: 1 },
  section: { paddingHorizontal: 16, paddingVertical: 10, backgroundColor: siteColors.white },
  day: { paddingHorizontal: 16, paddingVertical: 6, backgroundColor: siteColors.greyNeutral100 },
  footer: { height: 40, justifyContent: 'center' },
  note: { padding: 24, textAlign: 'center' },
  hint: { paddingHorizontal: 16, paddingBottom: 16, color: siteColors.darkGrey, textAlign: 'center' },
});
