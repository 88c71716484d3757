import { use, useRef, useState } from 'react';
import { ScrollView, type ScrollViewInstance, StyleSheet, View } from 'react-native';
import { ORDER_FILTERS, type OrderFilter } from '@/calendar/ancillary/searchableOrders';
import { TextLink } from '@/components/buttons/TextLink';
import { BlankComponent } from '@/components/display/BlankComponent';
import { FastSearchBubble } from '@/components/display/Bubble';
import { SpokenBox } from '@/components/display/SpokenBox';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import { SearchBar } from '@/components/inputs/SearchBar';
import { QavText } from '@/components/text/QavText';
import { ORDER_DETAILS_CARD_VALUE, TITLE } from '@/foundation/constants/componentTypes';
import { NO_CONNECTION, TRY_AGAIN } from '@/orders/outcome';
import { stepStyles } from '@/screens/shared/stepStyles';
import { Subtitle } from '@/screens/shared/summaryParts';
import { AncillaryAttachToOrderList } from './AncillaryAttachToOrderList';
import { OrderSheet } from './OrderSheet';
import { useOrderSearch, useOrderSheet } from './useAttachToOrder';

/** The step that finds the order to which a service belongs. */
export function AttachToOrder() {
  const { isOnline } = use(GlobalContext);
  const { rows, hasFailed, search, retry } = useOrderSearch();
  const sheet = useOrderSheet();
  const [filter, setFilter] = useState<OrderFilter>('All');
  return (
    <View style={stepStyles.page}>
      <View style={styles.top}>
        <QavText role="heading" type={TITLE}>
          Attach to order
        </QavText>
        <SearchBar
          placeholder="Search by address or id"
          maxLength={100}
          onSearch={search}
          style={styles.search}
        />
      </View>
      <Filters chosen={filter} onChoose={setFilter} />
      <ScrollView keyboardShouldPersistTaps="handled">
        {!rows && !hasFailed && <BlankComponent />}
        {hasFailed && (
          <SpokenBox
            message={`The search failed. ${isOnline === false ? NO_CONNECTION : TRY_AGAIN}`}
            style={styles.notice}
          >
            <Subtitle text="The search failed" />
            <QavText type={ORDER_DETAILS_CARD_VALUE} style={styles.centred}>
              {isOnline === false ? NO_CONNECTION : TRY_AGAIN}
            </QavText>
            <View>
              <TextLink text="Try again" onPress={retry} />
            </View>
          </SpokenBox>
        )}
        {rows?.length === 0 && (
          <View style={styles.notice}>
            <Subtitle text="No Result Found" />
            <QavText type={ORDER_DETAILS_CARD_VALUE}>Try using different spelling or keywords</QavText>
          </View>
        )}
        {rows && (
          <AncillaryAttachToOrderList rows={rows} filter={filter} onClick={({ uuid }) => sheet.open(uuid)} />
        )}
      </ScrollView>
      <OrderSheet {...sheet} />
    </View>
  );
}

function Filters({ chosen, onChoose }: { chosen: OrderFilter; onChoose: (filter: OrderFilter) => void }) {
  const bar = useRef<ScrollViewInstance>(null);
  const lefts = useRef(new Map<OrderFilter, number>());
  const choose = (filter: OrderFilter) => {
    onChoose(filter);
    bar.current?.scrollTo({ x: (lefts.current.get(filter) ?? 0) - MARGIN });
  };
  return (
    <View role="radiogroup" aria-label="Filter">
      <ScrollView
        ref={bar}
        horizontal
        showsHorizontalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={styles.filters}
      >
        {ORDER_FILTERS.map((filter) => (
          <View
            key={filter}
            onLayout={({ nativeEvent }) => void lefts.current.set(filter, nativeEvent.layout.x)}
          >
            <FastSearchBubble text={filter} selected={filter === chosen} onPress={() => choose(filter)} />
          </View>
        ))}
      </ScrollView>
    </View>
  );
}

const MARGIN = 16;

const styles = StyleSheet.create({
  top: { paddingTop: 8, paddingHorizontal: MARGIN },
  search: { marginVertical: 12 },
  filters: { gap: 8, paddingHorizontal: MARGIN, paddingBottom: 12 },
  notice: { alignItems: 'center', gap: 8, padding: 24 },
  centred: { textAlign: 'center' },
});
