import { useState } from 'react';
import { durationText } from '@/calendar/timeSlots/scheduleTimeHelpers';
import { TextLink } from '@/components/buttons/TextLink';
import { BlankComponent } from '@/components/display/BlankComponent';
import { LoadFailed } from '@/components/display/LoadFailed';
import { AddSvg } from '@/components/icons/AddSvg';
import { LabelledInputText } from '@/components/inputs/LabelledInputText';
import { SelectField } from '@/components/inputs/SelectField';
import { QavText } from '@/components/text/QavText';
import { BODY_REGULAR, ORDER_DETAILS_CARD_VALUE } from '@/foundation/constants/componentTypes';
import { MONTH_DATE_FORMAT } from '@/foundation/format/dateFormats';
import { ChoiceRow } from '@/screens/OrderSteps/ChoiceRow';
import { useInspectors } from '@/screens/OrderSteps/People/useInspectors';
import { timesOf } from '@/screens/OrderSteps/Time/BookInspectionTimeCard';
import type { OrderStepProps } from '@/screens/OrderSteps/useOrderStep';
import { FormSheet } from '@/screens/shared/FormSheet';
import { StepPage } from '@/screens/shared/StepPage';
import { WeekStrip } from '@/screens/shared/WeekStrip';
import { siteColors } from '@/styles/appColors';
import { Group } from '../Group';
import { DurationSecondaryView } from './DurationSecondaryView';
import { useInspectorAndTime } from './useInspectorAndTime';

type Booking = ReturnType<typeof useInspectorAndTime>;

const VIEW_TYPE = { INSPECTOR: 'Primary Inspector', DURATION: 'Duration' };

/** Who inspects, for how long, and when. */
export function NewInspectionBookingDuration(props: OrderStepProps) {
  const booking = useInspectorAndTime(props);
  const { inspector, duration, choices, day } = booking;
  const inspectors = useInspectors();
  // The list stays while its sheet closes.
  const [{ view, isOpen }, setSheet] = useState({ view: VIEW_TYPE.INSPECTOR, isOpen: false });
  const close = () => setSheet({ view, isOpen: false });
  const row = (label: string, text: string) => (
    <LabelledInputText
      label={label}
      text={text}
      disableTouch
      rightIcon
      onClick={() => setSheet({ view: label, isOpen: true })}
    />
  );
  const durationLabel =
    choices.find(({ value }) => Number(value) === duration)?.label ?? durationText(duration);

  return (
    <StepPage
      title="Inspector/Date & Time"
      label="Done"
      canFinish={booking.canFinish}
      onFinish={booking.finish}
    >
      {row(VIEW_TYPE.INSPECTOR, inspector?.display ?? '')}
      {choices.length > 0 ? row(VIEW_TYPE.DURATION, durationLabel) : <BlankComponent />}
      <Group title="Date">
        <QavText type={ORDER_DETAILS_CARD_VALUE}>{day.format(`ddd, ${MONTH_DATE_FORMAT}`)}</QavText>
        <WeekStrip selected={day} onSelect={booking.chooseDay} hidesMonth />
      </Group>
      {booking.hasDuration && (
        <Group title="Time">
          {booking.choosesFreely ? <AnyTime {...booking} /> : <FreeTimes {...booking} />}
        </Group>
      )}

      <FormSheet name={view} isOpen={isOpen} onClose={close} hasArrow head={null}>
        {view === VIEW_TYPE.INSPECTOR ? (
          <DurationSecondaryView
            title={view}
            hasSearch
            choices={inspectors.map(({ id, display }) => ({ id: String(id), title: display ?? '' }))}
            chosenId={inspector?.id}
            onSelect={(chosen) => {
              booking.setInspector(inspectors.find(({ id }) => id === chosen));
              close();
            }}
          />
        ) : (
          <DurationSecondaryView
            title={view}
            choices={choices.map(({ value, label }) => ({ id: value, title: label }))}
            chosenId={String(duration)}
            onSelect={(minutes) => {
              booking.setMinutes(Number(minutes));
              close();
            }}
          />
        )}
      </FormSheet>
    </StepPage>
  );
}

function FreeTimes({ freeTimes, retry, slot, choose, override }: Booking) {
  const known = freeTimes ?? [];
  const chosen = slot && timesOf(slot);
  // "Done" books the chosen time, so it shows also when it is not on offer, as the order's own is not.
  const cards = slot && !known.some((free) => timesOf(free) === chosen) ? [slot, ...known] : known;
  return (
    <>
      {cards.map((card) => (
        <ChoiceRow
          key={timesOf(card)}
          title={timesOf(card, ' - ')}
          isChosen={timesOf(card) === chosen}
          onPress={() => choose(card)}
        />
      ))}
      {retry && <LoadFailed onRetry={retry} />}
      {freeTimes?.length === 0 && (
        <>
          <QavText type={BODY_REGULAR}>
            There are no time slots available for the selected date. You can override availability or add a
            custom timeslot
          </QavText>
          <TextLink
            text="Custom Time"
            icon={<AddSvg fill={siteColors.blue500} />}
            onPress={() => override(true)}
          />
        </>
      )}
      <TextLink text="Override availability" onPress={() => override(true)} />
    </>
  );
}

const AnyTime = ({ startTimes, firstOfWorkday, slot, chooseStart, isOffline, override }: Booking) => (
  <>
    <SelectField
      label="Inspection Time"
      placeholder="Select a timeslot..."
      items={startTimes.map(({ label }) => ({ label, value: label }))}
      value={slot && timesOf(slot, ' - ')}
      otherText={slot && timesOf(slot, ' - ')}
      openAt={firstOfWorkday?.label}
      onValueChange={chooseStart}
    />
    {!isOffline && <TextLink text="Cancel timeslot override" onPress={() => override(false)} />}
  </>
);
