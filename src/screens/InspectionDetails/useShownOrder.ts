import { useIsFocused } from '@react-navigation/native';
import { use, useEffect, useEffectEvent, useRef, useState } from 'react';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import { dayjs } from '@/foundation/format/dates';
import { useOwnRecord } from '@/navigation/useOwnRecord';
import type { InspectionDetail } from '@/orders/details/inspectionDetail';
import { fetchInspectionDetailByUUID, fetchPacDetails } from '@/store/orders/details';
import {
  askForExtras,
  type OrderExtras,
  preloadedExtras,
  readOrderExtras,
  refreshQuietly,
} from '@/store/orders/orderExtras';
import {
  useAppDispatch,
  useCacheCalendarEventList,
  useInspectionDetailById,
  useLoaderState,
  useSyncState,
} from '@/store/selectors';
import { onFetchInspectionDetailById, setCalendar } from '@/store/slices';
import type { AppThunk } from '@/store/thunks';

interface ShownOrder extends OrderExtras {
  order: InspectionDetail;
}

/** Selects the order's day in the calendar, which lies behind this page. */
const selectDay =
  (date: string): AppThunk =>
  (dispatch, getState) => {
    if (!getState().calendar.selectedDate.isSame(date, 'day'))
      dispatch(setCalendar({ selectedDate: dayjs(date) }));
  };

/** An order as its page shows it. In view, the page follows what the office and the sync bring. */
export function useShownOrder(orderUUID: string): ShownOrder | undefined {
  const dispatch = useAppDispatch();
  const isFocused = useIsFocused();
  const order = useOwnRecord(useInspectionDetailById(), orderUUID, onFetchInspectionDetailById);
  const [shown, setShown] = useState<ShownOrder | undefined>(() => {
    const extras = order && preloadedExtras(order);
    return extras && { order, ...extras };
  });
  const atOffice = useExtrasAtOffice(order, shown);

  // an order is shown together with its extras, so that nothing moves while the user reads
  useEffect(() => {
    if (!order || order === shown?.order) return;
    let isNewest = true;
    void readOrderExtras(order.orderId).then((extras) => isNewest && setShown({ order, ...extras }));
    return () => {
      isNewest = false;
    };
  }, [order, shown]);

  const changes = useChangesAtOffice();
  // the screen that opens this page loads the order first
  const isJustLoaded = useRef(order !== undefined);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each of the `changes` may concern this order
  useEffect(() => {
    if (!isFocused) return;
    if (!isJustLoaded.current) {
      void dispatch(fetchInspectionDetailByUUID(orderUUID));
      void dispatch(fetchPacDetails(orderUUID));
    }
    isJustLoaded.current = false;
  }, [isFocused, changes, orderUUID, dispatch]);

  useQuietRefresh(orderUUID, changes);
  useReloadAfterSync(orderUUID);

  const date = order?.date;
  useEffect(() => {
    if (isFocused && date) dispatch(selectDay(date));
  }, [isFocused, date, dispatch]);

  if (!shown) return undefined;
  // the phone's codes and conditions may be newer than the office's answer
  const controls = shown.controls.length > 0 ? shown.controls : atOffice.controls;
  return { ...shown, ...atOffice, controls: controls ?? [] };
}

/**
 * Another object after each `rebuildCalendar`: when a push message tells of a change, and when the app returns to the
 * front. That marks days as known. A refresh of the order only forgets some, and must not cause the next one. What shows
 * the loader may change the order, and is waited for.
 */
function useChangesAtOffice(): object {
  const days = useCacheCalendarEventList();
  const isLoading = useLoaderState();
  const [known, setKnown] = useState(days);
  if (!isLoading && Object.entries(days).some(([day, mark]) => mark !== known[day])) setKnown(days);
  return known;
}

/**
 * Refreshes the order without the loader, also after each of the `changes`. An operation that shows the loader may change
 * the order, so it aborts the refresh: an older answer must not overwrite the change.
 */
function useQuietRefresh(orderUUID: string, changes: object) {
  const dispatch = useAppDispatch();
  const isFocused = useIsFocused();
  const { isOnline } = use(GlobalContext);
  const isLoading = useLoaderState();
  const running = useRef<AbortController>(undefined);
  useEffect(() => {
    if (isLoading) running.current?.abort();
  }, [isLoading]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each of the `changes` may concern this order
  useEffect(() => {
    if (!isFocused || !isOnline) return;
    const refresh = new AbortController();
    running.current = refresh;
    void dispatch(refreshQuietly(orderUUID, refresh.signal));
    return () => refresh.abort();
  }, [isFocused, isOnline, changes, orderUUID, dispatch]);
}

function useReloadAfterSync(orderUUID: string) {
  const dispatch = useAppDispatch();
  const isFocused = useIsFocused();
  const { isOnline } = use(GlobalContext);
  const sync = useSyncState();
  const seen = useRef(sync);
  useEffect(() => {
    const hasEnded = sync !== seen.current && (sync === 'false' || sync === 'failed');
    seen.current = sync;
    // a page out of view reads its order again when it comes into view
    if (hasEnded && isFocused && isOnline) void dispatch(fetchInspectionDetailByUUID(orderUUID));
  }, [sync, isFocused, isOnline, orderUUID, dispatch]);
}

function useExtrasAtOffice(order: InspectionDetail | undefined, onPhone?: OrderExtras): Partial<OrderExtras> {
  const isFocused = useIsFocused();
  const { isOnline } = use(GlobalContext);
  const [extras, setExtras] = useState<Partial<OrderExtras>>({});
  const { id, orderId } = order ?? {};
  // no new render for an answer that brings nothing new
  const take = useEffectEvent((found: Partial<OrderExtras>) => {
    const known = { ...onPhone, ...extras };
    if (JSON.stringify({ ...known, ...found }) !== JSON.stringify(known)) setExtras({ ...extras, ...found });
  });
  useEffect(() => {
    if (!id || !isFocused || !isOnline) return;
    let isNewest = true;
    void askForExtras({ id, orderId }).then((found) => {
      if (isNewest) take(found);
    });
    return () => {
      isNewest = false;
    };
  }, [id, orderId, isFocused, isOnline]);
  return extras;
}
