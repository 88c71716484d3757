import { useIsFocused, useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { scheduleText } from '@/calendar/events/eventSchedule';
import * as sections from '@/foundation/constants/flowSteps';
import {
  CREATE_OTHER_EVENT_CONFIRMATION,
  NEW_CALENDAR_EVENT_DETAIL,
} from '@/foundation/constants/routeNames';
import { DATE_IN_A_SENTENCE_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { type Navigation, showAlone } from '@/navigation/moves';
import { navigateToOtherEvent } from '@/navigation/navigationHelpers';
import type { OtherEventFilledData } from '@/orders/drafts/drafts';
import { StepPage } from '@/screens/shared/StepPage';
import { useSheetInput } from '@/screens/shared/sheetInput';
import { Fact, SectionPicker } from '@/screens/shared/summaryParts';
import { bookEvent } from '@/store/calendar/events/bookEvent';
import { saveEventEdit } from '@/store/calendar/events/saveEventEdit';
import { createOtherEventClear } from '@/store/orders/drafts/draftSlices';
import { useAppDispatch, useCreateOtherEvent } from '@/store/selectors';
import { setMessage } from '@/store/slices';
import type { BookedEvent } from './EventConfirmation';

/** Books or saves the event of the summary page. `error` says why that failed. */
function useEventSubmit(draft: OtherEventFilledData) {
  const dispatch = useAppDispatch();
  const navigation = useNavigation<Navigation>();
  const [error, setError] = useState('');
  const start = dayjs(draft.OTHER_EVENT_SCHEDULES.startDateTime);

  const submitHandler = async () => {
    setError('');
    const { event, message } = await dispatch(bookEvent());
    if (!event) return setError(message);
    const booked: BookedEvent = { eventId: event.id, eventIntId: event.intId, eventDate: start.format() };
    showAlone(navigation, CREATE_OTHER_EVENT_CONFIRMATION, booked);
    dispatch(createOtherEventClear());
  };

  const submitEditHandler = async () => {
    setError('');
    const { success, message } = await dispatch(saveEventEdit());
    if (!success) return setError(message);
    const { orderUUID: orderId = '', eventId: id = 0 } = draft.EDIT_SETTINGS;
    const outer = navigation.getParent<Navigation>();
    outer.goBack();
    dispatch(createOtherEventClear());
    const isFuture = start.isAfter(dayjs());
    await dispatch(
      navigateToOtherEvent(outer, {
        orderId,
        id,
        isFuture,
        screenName: NEW_CALENDAR_EVENT_DETAIL,
        backScreen: '',
      }),
    );
    // Dispatched last: the old details page, from which the edit was opened, would otherwise show the message.
    dispatch(setMessage({ reference: 'editEvent', success, message }));
  };

  return { error, submit: draft.EDIT_SETTINGS.isEdit ? submitEditHandler : submitHandler };
}

/** The last step of a new event, and the first page of an edit. */
export function EventSummary() {
  const draft = useCreateOtherEvent();
  const { error, submit } = useEventSubmit(draft);
  const { isEdit, isCurrentScreenRecordUpdated, editScreenStackWithRecurrence } = draft.EDIT_SETTINGS;
  const isChanged = isCurrentScreenRecordUpdated === true;
  const isInView = useIsFocused();
  // The crosses of the steps lead back here, and keep what is in the draft.
  useSheetInput(isChanged && isInView);
  const { eventName, eventDescription } = draft.OTHER_EVENT_DESCRIPTION;
  const { recurrenceId, recurrenceName } = draft.OTHER_EVENT_RECURRENCE;
  const lastDay = draft.OTHER_EVENT_RECURRENCE_END_DATE.recurrenceEndDate;
  const ofEdit = editScreenStackWithRecurrence
    ? sections.OTHER_EVENT_RECURRENCE_EDIT_SCREEN_ARRAY
    : sections.OTHER_EVENT_EDIT_NONRECURRENCE_SCREEN_ARRAY;
  return (
    <StepPage
      title="Event summary"
      error={error}
      label={isEdit ? 'SAVE EVENT' : 'SCHEDULE EVENT'}
      canFinish={!isEdit || isChanged}
      onFinish={() => void submit()}
    >
      <SectionPicker
        subtitle="Event details"
        link="Edit event details"
        sections={isEdit ? ofEdit : sections.OTHER_EVENT_SCREEN_ARRAY}
      />
      <Fact title="EVENT NAME" lines={[eventName]} />
      {eventDescription ? <Fact title="EVENT DESCRIPTION" lines={[eventDescription]} /> : null}
      <Fact title="EVENT DATE AND TIME" lines={[scheduleText(draft.OTHER_EVENT_SCHEDULES)]} />
      {recurrenceId ? (
        <View style={styles.pair}>
          <Fact title="RECURRENCE" lines={[recurrenceName]} />
          <Fact title="END DATE" lines={[lastDay ? dayjs(lastDay).format(DATE_IN_A_SENTENCE_FORMAT) : '']} />
        </View>
      ) : null}
    </StepPage>
  );
}

const styles = StyleSheet.create({ pair: { flexDirection: 'row', gap: 48 } });
