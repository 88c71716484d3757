import { type ComponentType, Fragment, type ReactNode, useCallback, useEffect } from 'react';
import { StyleSheet } from 'react-native';
import { LoadFailed } from '@/components/display/LoadFailed';
import { useFetched } from '@/components/hooks/useFetched';
import { SpokenText } from '@/components/text/SpokenText';
import { BODY_REGULAR } from '@/foundation/constants/componentTypes';
import { useStackParams } from '@/navigation/stackParams';
import { MUST_SYNC_FIRST } from '@/orders/outcome';
import { officeOrderId, type ShownOrder } from '@/orders/requests/officeOrderId';
import { useSyncState } from '@/store/selectors';

/**
 * Draws its content with the number by which the office knows the order. One that was booked offline has none
 * until a sync has sent it: its number on the phone may be another order's at the office.
 */
export function KnownOrder({
  order,
  children,
}: {
  order: ShownOrder;
  children: (orderId: number) => ReactNode;
}) {
  const shownId = order.orderId;
  const {
    answer: orderId,
    hasFailed,
    retry,
  } = useFetched(
    useCallback(async (id: string) => (await officeOrderId(id, shownId)) ?? 0, [shownId]),
    order.id,
  );
  const sync = useSyncState();
  const isUnknown = orderId === 0;
  // biome-ignore lint/correctness/useExhaustiveDependencies: asks again whenever a sync has begun or ended
  useEffect(() => {
    if (isUnknown) retry();
  }, [sync]);
  if (orderId) return <Fragment key={`${order.id} ${orderId}`}>{children(orderId)}</Fragment>;
  if (hasFailed) return <LoadFailed onRetry={retry} />;
  return isUnknown ? (
    <SpokenText type={BODY_REGULAR} style={styles.notice}>
      {MUST_SYNC_FIRST}
    </SpokenText>
  ) : null;
}

export interface OrderPageProps {
  order: Required<ShownOrder>;
}

/** A page in the stack of an order's details. */
export function OrderPage({ page: Page }: { page: ComponentType<OrderPageProps> }) {
  const { orderUUID: id = '', orderIntId } = useStackParams<{ orderUUID: string; orderIntId: number }>();
  return (
    <KnownOrder key={id} order={{ id, orderId: orderIntId }}>
      {(orderId) => <Page order={{ id, orderId }} />}
    </KnownOrder>
  );
}

const styles = StyleSheet.create({ notice: { padding: 24, textAlign: 'center' } });
