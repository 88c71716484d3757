import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { WideButton } from '@/components/buttons/WideButton';
import { BlankComponent } from '@/components/display/BlankComponent';
import { LoadFailed } from '@/components/display/LoadFailed';
import { useFetched, useRetryWhenOnline } from '@/components/hooks/useFetched';
import { usePagedList } from '@/components/hooks/usePagedList';
import { QavText } from '@/components/text/QavText';
import { OUTLINE, SUB_BODY_SEMI_BOLD } from '@/foundation/constants/componentTypes';
import { dayjs } from '@/foundation/format/dates';
import type { Navigation } from '@/navigation/moves';
import { navigateToInspection } from '@/navigation/navigationHelpers';
import type { InspectionDetail } from '@/orders/details/inspectionDetail';
import { fetchAnyUserInspectionDetailsLive } from '@/orders/requests/orderDetailRequests';
import { AgendaCard } from '@/screens/Home/AgendaCard';
import { useAppDispatch } from '@/store/selectors';

const PAGE_SIZE = 5;

interface PersonInspectionsProps<Person> {
  person: Person;
  /** The UUIDs of the person's orders. */
  fetchIds: (person: Person) => Promise<string[]>;
}

/** A person's inspections, five at a time. Another record starts the list again. */
export function PersonInspections<Person>({ person, fetchIds }: PersonInspectionsProps<Person>) {
  const { answer: ids, hasFailed, retry } = useFetched(fetchIds, person);
  if (hasFailed) return <LoadFailed text="The inspections could not be loaded." onRetry={retry} />;
  if (!ids) return <BlankComponent />;
  return ids.length > 0 ? <Inspections ids={ids} /> : null;
}

/** An order that could not be loaded has no `detail`. The others show all the same. */
const fetchPage = (ids: string[], page: number) =>
  Promise.all(
    ids
      .slice(page * PAGE_SIZE, (page + 1) * PAGE_SIZE)
      .map(async (id) => ({ id, detail: await fetchAnyUserInspectionDetailsLive(id) })),
  );

function Inspections({ ids }: { ids: string[] }) {
  const { items, isLoading, loadMore } = usePagedList(fetchPage, ids);
  return (
    <View style={styles.list}>
      <QavText role="heading" type={SUB_BODY_SEMI_BOLD}>
        {`INSPECTIONS (${items.length} OF ${ids.length})`}
      </QavText>
      {items.map(({ id, detail }) =>
        detail ? <OrderCard key={id} order={detail} /> : <FailedOrder key={id} id={id} />,
      )}
      {isLoading && <BlankComponent />}
      {!isLoading && items.length < ids.length && (
        <WideButton type={OUTLINE} text="Load More" onPress={loadMore} />
      )}
    </View>
  );
}

function FailedOrder({ id }: { id: string }) {
  const [order, setOrder] = useState<InspectionDetail | 'loading'>();
  const retry = () => {
    setOrder('loading');
    void fetchAnyUserInspectionDetailsLive(id).then(setOrder);
  };
  useRetryWhenOnline(!order, retry);
  if (!order) return <LoadFailed text="This inspection could not be loaded." onRetry={retry} />;
  return order === 'loading' ? <BlankComponent /> : <OrderCard order={order} />;
}

function OrderCard({ order }: { order: InspectionDetail }) {
  const dispatch = useAppDispatch();
  const navigation = useNavigation<Navigation>();
  // `navigate` would go back to an order that is open further below, and drop the person's page
  const onTop = { navigate: navigation.push } as Pick<Navigation, 'navigate'>;
  const handleInspectionClick = () => {
    const { id: orderUUID, orderId: orderIntId, scheduledDate } = order;
    const isScheduled = Boolean(scheduledDate);
    const isFuture = isScheduled && dayjs(scheduledDate).isAfter(dayjs());
    void dispatch(navigateToInspection(onTop, { orderUUID, orderIntId, isScheduled, isFuture }));
  };
  return (
    <AgendaCard
      inspectionDetail={order}
      onPress={handleInspectionClick}
      timeVisible={false}
      directionLinkVisible={false}
      clientVisible={false}
    />
  );
}

const styles = StyleSheet.create({ list: { gap: 12, padding: 16 } });
