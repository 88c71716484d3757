/*
 * Lets the user pick an earlier order whose report is to be imported. Two sets of pages live side
 * by side, one suggested from the open report's name and one for a typed search, and the search
 * box decides which of them the list shows. Choosing an order fetches its report, puts it into the
 * store and goes back. Only one fetch runs at a time.
 */
import { FlashList } from '@shopify/flash-list';
import { useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import { Spinner } from '@/components/display/Spinner';
import { device } from '@/platform/device';
import { notices } from '@/platform/notices';
import { Theme } from '../../Assets/theme';
import { BorderLessButton } from '../../Components/buttons/buttons';
import { SearchBox } from '../../Components/inputs/SearchBox';
import { Page } from '../../Components/page/Page';
import { NoDataWithDescription } from '../../Components/text/NoData';
import { TitleSingle } from '../../Components/text/titles';
import { logFailure } from '../../foundation/errorLog';
import { Strings } from '../../foundation/strings';
import { useReportNavigation } from '../../navigation/hooks';
import { setPreviousOrder } from '../../store/actions';
import { useGuid, useIsOnline, useOpening, useReportDispatch } from '../../store/hooks';
import { type FoundOrder, fetchOtherReport } from '../../sync/otherOrders';
import { OrderCard } from './OrderCard';
import { useOrderPages } from './useOrderPages';

const NO_CONNECTION = 'Please check your internet connection.';
const say = (text: string) => notices.toast(text, 'short');

/** Fetches an order's report and returns with it to the screen that shows the import sheet. */
function useChooseOrder() {
  const navigation = useReportNavigation();
  const dispatch = useReportDispatch();
  const isOnline = useIsOnline();
  // A ref, because a second tap must see the change at once, before any redraw.
  const isFetching = useRef(false);
  // The checks come before the flag is set, so an order that is turned down does not block the
  // next choice.
  return ({ orderGuid, orderId, status }: FoundOrder) => {
    if (isFetching.current) return say('Please wait...');
    if (!isOnline) return say(NO_CONNECTION);
    if (status === Strings.Draft) return say('Cannot import draft order.');
    if (!orderGuid) return say('Report not found.');
    isFetching.current = true;
    say('Fetching order details.');
    void fetchOtherReport(orderGuid)
      .then((report) => {
        // The user may have left during the fetch. `goBack` would then close a different screen,
        // and the report is no longer wanted.
        if (!navigation.isFocused()) return;
        if (!report) return say('Report not found.');
        // `order_id` comes last, so the chosen order's number replaces one that the report may
        // carry.
        dispatch(setPreviousOrder({ ...report, order_id: orderId }));
        navigation.goBack();
      })
      .catch((error) => {
        logFailure(error, '(RW) OrderSearch', 'fetchOrderDetails()');
        say(NO_CONNECTION);
      })
      .then(() => {
        // Comes after the `catch`, so it runs after a failure as well as after the early returns
        // above. Otherwise each later tap would only say "Please wait...".
        isFetching.current = false;
      });
  };
}

/** Suggests the orders at the same address, and searches all others. */
export function OrderSearch() {
  const isOnline = useIsOnline();
  const choose = useChooseOrder();
  // Searches for the part of the name before its first comma: "A, B" looks for "A".
  const suggested = useOrderPages(useOpening().name.split(',')[0]?.trim() ?? '');
  const results = useOrderPages();
  const [text, setText] = useState('');
  const wanted = text.trim();
  // Spaces alone count as no text, so the suggestions stay. The list shows the search's pages from
  // the first typed character, before the search has run.
  const { pages, more, retry } = wanted ? results : suggested;
  const guid = useGuid();
  // Leaves out the report that is open, which is no source for its own import. Stays `undefined`
  // while there are no pages.
  const others = pages?.orders.filter(({ orderGuid }) => orderGuid !== guid);

  const search = () => {
    if (!isOnline) return say(NO_CONNECTION);
    // Counts the trimmed text, so two letters with spaces around them are too few.
    if (wanted.length < 3) return say('Enter 3 or more characters to initiate search.');
    device.dismissKeyboard();
    results.search(wanted);
  };
  const type = (typed: string) => {
    setText(typed);
    // Emptying the box drops the last search, so its orders do not come back with the next typed
    // character.
    if (!typed.trim()) results.clear();
  };

  // The list's key changes with the source and with the text of its pages, so other orders start
  // in a new list at the top. Further pages for the same text keep the list and its position.
  return (
    <Page
      title="Import from previous order"
      top={<SearchBox searchesOnBlur value={text} onChangeText={type} onpressSearchIcon={search} />}
    >
      <TitleSingle name="Suggested orders" />
      <FlashList
        key={`${wanted ? 'results' : 'suggested'} ${pages?.text}`}
        data={others}
        keyExtractor={({ orderId }) => String(orderId)}
        renderItem={({ item }) => <OrderCard order={item} onPress={() => choose(item)} />}
        onEndReached={more}
        onEndReachedThreshold={0.3}
        keyboardShouldPersistTaps="handled"
        ListFooterComponent={<ListEnd state={pages?.state} isEmpty={!others?.length} onRetry={retry} />}
      />
    </Page>
  );
}

/**
 * A failure comes first, so Retry also appears below orders that are already listed. While
 * loading, an empty list says so in words, and a filled one gets a spinner at its end.
 */
function ListEnd({ state, isEmpty, onRetry }: { state?: string; isEmpty: boolean; onRetry(): void }) {
  if (state === 'failed')
    return (
      <>
        <NoDataWithDescription textValue={NO_CONNECTION} />
        <BorderLessButton name="Retry" onItemClick={onRetry} />
      </>
    );
  if (state === 'loading')
    return isEmpty ? (
      <NoDataWithDescription textValue="Searching..." />
    ) : (
      <Spinner aria-label="Loading" color={Theme.SECONDARY_BLUE} style={styles.more} />
    );
  return isEmpty ? (
    <NoDataWithDescription
      textValue="No suggested orders found."
      subText="Search by address, client name, or order number."
    />
  ) : null;
}

const styles = StyleSheet.create({ more: { margin: 16 } });
