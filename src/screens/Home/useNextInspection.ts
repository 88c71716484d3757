import { useCallback, useEffect, useRef, useState } from 'react';
import { dayjs } from '@/foundation/dates';
import { useIsShown } from '@/navigation/MeCompanyTabs';
import type { InspectionDetail } from '@/orders/inspectionDetail';
import { getNextInspection, getTodayAppointmentCount } from '@/orders/nextInspection';
import { isOnline } from '@/store/isOnline';
import { useParams } from '@/store/selectors';
import { getParamValue } from '@/store/slices';

/**
 * The user's next inspection: null when there is none, nothing until that is known. It is looked for whenever the
 * page comes into view and when a sync has ended there. Meanwhile, and when no answer comes, the last one stays.
 */
export function useNextInspection() {
  const isShown = useIsShown();
  const isSyncing = getParamValue(useParams(), 'isSyncing') === 'true';
  const [next, setNext] = useState<InspectionDetail | null>();
  const newest = useRef({});

  const load = useCallback(async () => {
    const own = {};
    newest.current = own;
    const now = dayjs();
    const online = isOnline();
    if (online) void getTodayAppointmentCount(now, now);
    const found = await getNextInspection(now, online);
    if (newest.current === own) setNext((before) => (found === undefined ? (before ?? null) : found));
  }, []);

  useEffect(() => {
    if (isShown) void load();
  }, [isShown, load]);

  const wasSyncing = useRef(isSyncing);
  useEffect(() => {
    if (wasSyncing.current && !isSyncing && isShown) void load();
    wasSyncing.current = isSyncing;
  }, [isSyncing, isShown, load]);

  return { next, reload: () => void load() };
}
