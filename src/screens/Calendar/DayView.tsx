import { useEffect, useMemo, useRef } from 'react';
import {
  RefreshControl,
  ScrollView,
  type ScrollViewInstance,
  StyleSheet,
  useWindowDimensions,
  View,
} from 'react-native';
import type { CalendarEvent } from '@/calendar/calendarEventModel';
import { countAppointments, dayViewBoxes, scrollTarget } from '@/calendar/dayView/dayViewGeometry';
import { populateEvents } from '@/calendar/dayView/dayViewLayout';
import { useNow } from '@/components/hooks/useNow';
import { useSwipeToTurn } from '@/components/hooks/useSwipeToTurn';
import { WORKDAY_START_HR } from '@/foundation/constants/settingKeys';
import { dayjs } from '@/foundation/format/dates';
import { useIsShown } from '@/navigation/headers/TopTabs';
import { settingNumber } from '@/screens/OrderSteps/Time/settingNumber';
import type { CalendarDay } from '@/store/calendar/calendarDay';
import { useCompanySettings } from '@/store/selectors';
import { AppointmentCount } from './AppointmentCount';
import { EventBox, MoreBox } from './EventBox';
import { HourGrid, NowLine } from './HourGrid';

interface DayViewProps extends CalendarDay {
  onOpen: (entry: CalendarEvent) => void;
  /** Opens the list of the entries for which the timeline has no room. */
  onOpenMore: () => void;
  onExplainCount: () => void;
  onRefresh: () => void;
  /** Selects the day that is this many days later, or earlier if the number is negative. */
  onTurn: (days: number) => void;
}

/** A day from midnight to midnight, with its appointments side by side. */
export function DayView({ day, waitingOrderIds, onTurn, ...props }: DayViewProps) {
  const { width } = useWindowDimensions();
  const now = useNow();
  const events = useMemo(() => populateEvents(props.events, day, width), [props.events, day, width]);
  const { boxes, more } = useMemo(() => dayViewBoxes(events, waitingOrderIds), [events, waitingOrderIds]);
  const scroller = useScroller({ day, events });
  const swipe = useSwipeToTurn((direction) => onTurn(direction === 'left' ? 1 : -1));
  return (
    <View {...swipe.handlers} style={styles.page}>
      <ScrollView
        ref={scroller}
        style={swipe.style}
        stickyHeaderIndices={[0]}
        refreshControl={<RefreshControl refreshing={false} onRefresh={props.onRefresh} />}
      >
        <AppointmentCount count={countAppointments(events)} onExplain={props.onExplainCount} />
        <View style={styles.day}>
          <HourGrid now={now} width={width} />
          <View style={styles.lane}>
            {boxes.map((box) => (
              <EventBox key={box.id} event={box} day={day} onOpen={props.onOpen} />
            ))}
            {more && <MoreBox {...more} onOpen={props.onOpenMore} />}
          </View>
          {day.isSame(now, 'day') && <NowLine now={now} width={width} />}
        </View>
      </ScrollView>
    </View>
  );
}

/** Scrolls to the `scrollTarget` of the day, and again only when the day or the places of its events have changed. */
function useScroller({ day, events }: Pick<CalendarDay, 'day' | 'events'>) {
  const scroller = useRef<ScrollViewInstance>(null);
  const workdayStart = settingNumber(useCompanySettings(), WORKDAY_START_HR, 0);
  const content = [day.format('YYYY-MM-DD'), ...events.map(({ id, top }) => `${id} ${top}`)].join();
  const isShown = useIsShown();
  const scrolledFor = useRef('');
  // biome-ignore lint/correctness/useExhaustiveDependencies: only other content moves the page
  useEffect(() => {
    // A covered page has no height in the browser and cannot scroll.
    if (!isShown || scrolledFor.current === content) return;
    const y = scrollTarget(events, day, dayjs(), workdayStart);
    // wait until the boxes are laid out
    const timer = setTimeout(() => {
      scrolledFor.current = content;
      if (y !== null) scroller.current?.scrollTo({ y, animated: true });
    }, 10);
    return () => clearTimeout(timer);
  }, [content, isShown]);
  return scroller;
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  day: { height: 3000 },
  /** Beside the names of the hours. */
  lane: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 54 },
});
