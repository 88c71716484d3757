import { useCallback, useEffect, useRef, useState } from 'react';
import { useRetryWhenOnline } from '@/components/hooks/useFetched';
import { dayjs, type Moment } from '@/foundation/format/dates';
import { isOnline } from '@/foundation/isOnline';
import { useIsShown } from '@/navigation/headers/TopTabs';
import type { InspectionDetail } from '@/orders/details/inspectionDetail';
import { getNextInspection, getTodayAppointmentCount } from '@/orders/details/nextInspection';
import { useCacheCalendarEventList, useSyncState } from '@/store/selectors';
import { hasEnded } from './agendaTimes';

/**
 * The user's next inspection: null when there is none, undefined until that is known. It is loaded when the page
 * comes into view and, while it is in view, after a change at the office, a sync, a return of the app to the front, the
 * end of the inspection shown, and when the connection returns before the office has answered. Until there is a new
 * answer, the last one stays. It also stays while `isInUse`: the sheet that changes it would go with it.
 */
export function useNextInspection(now: Moment, isInUse: boolean) {
  const isShown = useIsShown() && !isInUse;
  const changes = useCacheCalendarEventList();
  const isSyncing = useSyncState() === 'true';
  const [next, setNext] = useState<InspectionDetail | null>();
  const newest = useRef({});
  const hasAnswer = useRef(false);

  const load = useCallback(async () => {
    const own = {};
    newest.current = own;
    hasAnswer.current = false;
    const from = dayjs();
    const online = isOnline();
    if (online) void getTodayAppointmentCount(from, from);
    const found = await getNextInspection(from, online);
    if (newest.current !== own) return;
    hasAnswer.current = online && found !== undefined;
    setNext((before) => (found === undefined ? (before ?? null) : found));
  }, []);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each of the `changes` may concern the next inspection
  useEffect(() => {
    if (isShown) void load();
    // What is still on its way could replace the inspection.
    return () => {
      newest.current = {};
    };
  }, [isShown, changes, load]);

  const isOver = next ? hasEnded(next, now) : false;
  useEffect(() => {
    if (isOver && isShown) void load();
  }, [isOver, isShown, load]);

  useRetryWhenOnline(isShown, () => {
    if (!hasAnswer.current) void load();
  });

  const wasSyncing = useRef(isSyncing);
  useEffect(() => {
    if (wasSyncing.current && !isSyncing && isShown) void load();
    wasSyncing.current = isSyncing;
  }, [isSyncing, isShown, load]);

  return next;
}
