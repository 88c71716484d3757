import { useNavigation } from '@react-navigation/native';
import { useCallback, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { CalendarEvent } from '@/calendar/calendarEventModel';
import { ButtonGroup } from '@/components/buttons/ButtonGroup';
import { FloatingButton } from '@/components/buttons/FloatingButton';
import { loadable } from '@/components/display/loadable';
import { QavText } from '@/components/text/QavText';
import { SUB_TITLE_SEMI_BOLD } from '@/foundation/constants/componentTypes';
import { NEW_APPOINTMENT } from '@/foundation/constants/routeNames';
import type { Moment } from '@/foundation/format/dates';
import { moveTo, type Navigation } from '@/navigation/moves';
import { NewAppointmentSheet } from '@/screens/Home/NewAppointmentSheet';
import type { CalendarDay } from '@/store/calendar/calendarDay';
import { useAppDispatch } from '@/store/selectors';
import { setCalendar } from '@/store/slices';
import { siteColors } from '@/styles/appColors';
import { AppointmentCount } from './AppointmentCount';
import { CountExplained, DeleteResult } from './CalendarDialogs';
import { DayView } from './DayView';
import { handleEventClick, openMoreAppointments } from './handleEventClick';
import { useCalendarDay } from './useCalendarDay';
import { useViewMode, type ViewMode } from './useViewMode';
import { WeekCalendar } from './WeekCalendar';

const MapViewMarker = loadable(() => import('./MapViewMarker'), 'MapViewMarker');

/** The signed-in user's calendar. */
export const CalendarDetails = () => <CalendarPage allUsers={false} />;
/** The calendar of the whole company. */
export const MyCompanyCalendarDetails = () => <CalendarPage allUsers />;

const modes = [
  { id: 'cal', label: 'Calendar', selected: true },
  { id: 'map', label: 'Agenda', selected: false },
] satisfies { id: ViewMode; label: string; selected: boolean }[];

function CalendarPage({ allUsers }: { allUsers: boolean }) {
  const dispatch = useAppDispatch();
  const navigation = useNavigation<Navigation>();
  const { isShown, selected, shown: newest, isMarked, reload } = useCalendarDay(allUsers);
  /** The day as it was when a card's menu opened: its sheets would go with the card if that left the day. */
  const [held, setHeld] = useState<CalendarDay>();
  const shown = held ?? newest;
  const [mode, setMode] = useViewMode(isShown);
  const [isExplaining, setExplaining] = useState(false);
  const [isCreating, setCreating] = useState(false);
  const select = useCallback((day: Moment) => dispatch(setCalendar({ selectedDate: day })), [dispatch]);
  const open = useCallback(
    (entry: CalendarEvent) => void dispatch(handleEventClick(navigation, entry)),
    [dispatch, navigation],
  );
  return (
    <View style={styles.page}>
      <View style={styles.head}>
        <QavText role="heading" type={SUB_TITLE_SEMI_BOLD}>
          {selected.format('MMM YYYY')}
        </QavText>
        <View style={styles.modes}>
          <ButtonGroup
            aria-label="View"
            buttons={modes}
            defaultSelect={mode}
            onPress={(buttons) => setMode(buttons.find((button) => button.selected)?.id as ViewMode)}
            containerStyle={styles.mode}
          />
        </View>
      </View>
      <WeekCalendar selected={selected} onSelect={select} isMarked={isMarked} />
      {shown && mode === 'cal' && (
        <DayView
          {...shown}
          onOpen={open}
          onOpenMore={() => openMoreAppointments(navigation)}
          onExplainCount={() => setExplaining(true)}
          onRefresh={reload}
          onTurn={(days) => select(selected.add(days, 'day'))}
        />
      )}
      {shown && mode === 'map' && (
        <View style={styles.page}>
          <MapViewMarker
            events={shown.pins}
            onOpen={({ id }) => {
              const entry = shown.events.find((event) => event.id === id);
              if (entry) open(entry);
            }}
            onUse={(isInUse) => setHeld(isInUse ? newest : undefined)}
          />
          <AppointmentCount
            count={shown.pins.length}
            onExplain={() => setExplaining(true)}
            style={styles.countOnMap}
          />
        </View>
      )}
      <FloatingButton
        label="NEW"
        aria-label="New appointment"
        onPress={() => (allUsers ? moveTo(navigation, NEW_APPOINTMENT) : setCreating(true))}
      />
      <NewAppointmentSheet isOpen={isCreating} onClose={() => setCreating(false)} />
      <DeleteResult isShown={isShown} onClose={reload} />
      <CountExplained isOpen={isExplaining} mode={mode} onClose={() => setExplaining(false)} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: siteColors.white },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingVertical: 8,
    paddingHorizontal: 16,
  },
  modes: { width: 200 },
  mode: { paddingVertical: 5 },
  countOnMap: {
    position: 'absolute',
    top: 12,
    alignSelf: 'center',
    borderRadius: 20,
    backgroundColor: siteColors.white,
    boxShadow: '0 2px 6px #25252540',
  },
});
