import type { RadonVisit } from '@/calendar/radon/radonDraft';
import { TitleCardList } from '@/components/buttons/TitleCard';
import { QavText } from '@/components/text/QavText';
import { SpokenText } from '@/components/text/SpokenText';
import { ORDER_DETAILS_CARD_VALUE } from '@/foundation/constants/componentTypes';
import { RADON_DROP_OFF, RADON_PICK_UP } from '@/foundation/constants/stepKeys';
import { SHORT_DATE_FORMAT } from '@/foundation/format/dateFormats';
import { timesOf } from '@/screens/OrderSteps/Time/BookInspectionTimeCard';
import { FreeTimeList } from '@/screens/OrderSteps/Time/FreeTimeList';
import { StepPage } from '@/screens/shared/StepPage';
import { WeekStrip } from '@/screens/shared/WeekStrip';
import { Question } from './Question';
import { useVisitTime } from './useVisitTime';

/** The step that sets when a radon visit takes place. */
function VisitTime({ visit, verb }: { visit: RadonVisit; verb: string }) {
  const time = useVisitTime(visit);
  const { inspection, cards, person } = time;
  const whose = person?.first ? ` for ${person.first} ${person.last?.[0]?.toUpperCase() ?? ''}.` : '';
  return (
    <StepPage
      title={<Question opening="When would you like to " verb={verb} />}
      error={time.error}
      canFinish={time.slot !== undefined}
      onFinish={time.finish}
    >
      {inspection && (
        <QavText type={ORDER_DETAILS_CARD_VALUE}>
          {`Inspection time: ${inspection.startTime.format(SHORT_DATE_FORMAT)} from ${timesOf(inspection)}`}
        </QavText>
      )}
      {cards.length > 0 && (
        <TitleCardList
          label="Radon appointment type"
          items={cards.map(({ typeId, name }) => ({ id: typeId, title: name }))}
          selectedTypeId={time.typeId}
          onPress={time.chooseType}
        />
      )}
      {time.hasStrip && (
        <>
          <WeekStrip selected={time.day} onSelect={time.chooseDay} {...time.days} />
          {time.notice && <SpokenText type={ORDER_DETAILS_CARD_VALUE}>{time.notice}</SpokenText>}
          <FreeTimeList
            heading={`Available timeslots${whose}`}
            note="Based on radon settings"
            slots={time.slots}
            chosen={time.slot}
            onChoose={time.chooseSlot}
          />
        </>
      )}
    </StepPage>
  );
}

export const RadonDropOff = () => <VisitTime visit={RADON_DROP_OFF} verb="drop off" />;
export const RadonPickUp = () => <VisitTime visit={RADON_PICK_UP} verb="pick up" />;
