import { type ComponentProps, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { getRecurringName } from '@/calendar/calendarEventModel';
import * as schedule from '@/calendar/events/eventSchedule';
import { TitleCardList } from '@/components/buttons/TitleCard';
import { SelectField } from '@/components/inputs/SelectField';
import { TextField } from '@/components/inputs/TextField';
import { QavText } from '@/components/text/QavText';
import { EVENT_RECURRENCE_TYPES } from '@/foundation/constants/appConstants';
import { LABEL_REGULAR_ITALIC, ORDER_DETAILS_CARD_VALUE } from '@/foundation/constants/componentTypes';
import * as routes from '@/foundation/constants/routeNames';
import { DATE_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { ClosingDate } from '@/screens/OrderSteps/PayAtClose/ClosingDate';
import { StepPage } from '@/screens/shared/StepPage';
import { useSheetInput } from '@/screens/shared/sheetInput';
import { WeekStrip } from '@/screens/shared/WeekStrip';
import { useEventStep } from './useEventStep';

export function EventDescription() {
  const { draft, isEdit, finish } = useEventStep();
  const [entry, setEntry] = useState(draft.OTHER_EVENT_DESCRIPTION);
  const isChanged = entry !== draft.OTHER_EVENT_DESCRIPTION;
  useSheetInput(isEdit && isChanged);
  return (
    <StepPage
      title="Event description"
      isEdit={isEdit}
      canFinish={Boolean(entry.eventName) && (!isEdit || isChanged)}
      onFinish={() => finish({ OTHER_EVENT_DESCRIPTION: entry }, routes.CREATE_OTHER_EVENT_SCHEDULES)}
    >
      <TextField
        isFocused
        label="Name of Event"
        defaultValue={entry.eventName}
        onChange={(eventName) => setEntry({ ...entry, eventName })}
      />
      <TextField
        isFocused
        multiline
        label="Description"
        defaultValue={entry.eventDescription}
        onChange={(eventDescription) => setEntry({ ...entry, eventDescription })}
        inputStyle={styles.tall}
      />
    </StepPage>
  );
}

const START_TIMES = schedule.EVENT_TIMES.map((time) => ({ label: time, value: time }));

const TimeField = (field: Omit<ComponentProps<typeof SelectField>, 'placeholder'>) => (
  <View style={styles.half}>
    <SelectField {...field} placeholder="Select time..." />
  </View>
);

export function EventSchedule() {
  const { draft, isEdit, finish } = useEventStep();
  const [opening] = useState(() => schedule.openingSchedule(draft));
  const [choice, setChoice] = useState(opening);
  const entry = schedule.scheduleOf(choice);
  useSheetInput(isEdit && choice !== opening);
  return (
    <StepPage
      title="Event date and time"
      isEdit={isEdit}
      canFinish={entry !== undefined && (!isEdit || choice !== opening)}
      onFinish={() => finish({ OTHER_EVENT_SCHEDULES: entry }, routes.CREATE_OTHER_EVENT_RECURRENCE)}
    >
      <WeekStrip selected={choice.day} onSelect={(day) => setChoice({ ...choice, day })} movesBack />
      <View style={styles.times}>
        <TimeField
          label="Start time"
          items={START_TIMES}
          value={choice.start}
          // shown for a stored time that is not on a quarter hour
          otherText={choice.start}
          onValueChange={(start) => setChoice(schedule.withStart(choice, start))}
        />
        <QavText aria-hidden>{' - '}</QavText>
        <TimeField
          label="End time"
          {...schedule.endField(choice)}
          onValueChange={(end) => setChoice(schedule.withEnd(choice, end))}
        />
      </View>
    </StepPage>
  );
}

const recurrenceOf = (recurrenceId: number) => ({
  recurrenceId,
  recurrenceName: getRecurringName(recurrenceId),
});

export function Recurrence() {
  const { draft, isEdit, finish } = useEventStep();
  const stored = draft.OTHER_EVENT_RECURRENCE;
  const [tapped, setTapped] = useState<number>();
  useSheetInput(isEdit && tapped !== undefined);
  const chosen = recurrenceOf(tapped ?? stored.recurrenceId ?? 0);
  const goOn = () => {
    if (!chosen.recurrenceId)
      return finish(
        { OTHER_EVENT_RECURRENCE: chosen, OTHER_EVENT_RECURRENCE_END_DATE: { recurrenceEndDate: '' } },
        routes.CREATE_OTHER_EVENT_SUMMARY,
      );
    // An edited event keeps its recurrence until the end date is chosen, too.
    const pending = { ...stored, recurrenceIdTmp: chosen.recurrenceId };
    finish(
      { OTHER_EVENT_RECURRENCE: isEdit ? pending : chosen },
      routes.CREATE_OTHER_EVENT_RECURRENCE_END_DATE,
      routes.EDIT_OTHER_EVENT_RECURRENCE_END_DATE,
    );
  };
  return (
    <StepPage
      title="Recurrence"
      isEdit={isEdit && !chosen.recurrenceId}
      canFinish={!isEdit || tapped !== undefined}
      onFinish={goOn}
    >
      <QavText type={ORDER_DETAILS_CARD_VALUE}>{schedule.scheduleText(draft.OTHER_EVENT_SCHEDULES)}</QavText>
      <TitleCardList
        label="Recurrence"
        items={EVENT_RECURRENCE_TYPES.map(({ id, label }) => ({ id, title: label }))}
        selectedTypeId={chosen.recurrenceId}
        onPress={setTapped}
      />
    </StepPage>
  );
}

export function RecurrenceEndDate() {
  const { draft, isEdit, finish } = useEventStep();
  const { recurrenceId = 0, recurrenceIdTmp: type = recurrenceId } = draft.OTHER_EVENT_RECURRENCE;
  const firstDay = dayjs(draft.OTHER_EVENT_SCHEDULES.selectedDate).startOf('day');
  const [lastDay, setLastDay] = useState(() => {
    const stored = draft.OTHER_EVENT_RECURRENCE_END_DATE.recurrenceEndDate;
    if (stored && !firstDay.isAfter(stored, 'day')) return dayjs(stored);
    const length = EVENT_RECURRENCE_TYPES.find(({ id }) => id === type)?.duration;
    return length ? firstDay.add(length.amount, length.unit) : firstDay;
  });
  const entries = {
    OTHER_EVENT_RECURRENCE: recurrenceOf(type),
    OTHER_EVENT_RECURRENCE_END_DATE: { recurrenceEndDate: lastDay.format(DATE_FORMAT) },
  };
  return (
    <StepPage
      title="Recurrence"
      isEdit={isEdit}
      onFinish={() => finish(entries, routes.CREATE_OTHER_EVENT_SUMMARY)}
    >
      <QavText type={ORDER_DETAILS_CARD_VALUE}>{schedule.scheduleText(draft.OTHER_EVENT_SCHEDULES)}</QavText>
      <QavText type={LABEL_REGULAR_ITALIC}>Choose an end date</QavText>
      <ClosingDate date={lastDay} min={firstDay} onPick={setLastDay} />
    </StepPage>
  );
}

const styles = StyleSheet.create({
  tall: { minHeight: 120 },
  times: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  half: { flex: 1 },
});
