/*
 * Turns a report line into one of two memoized cards, for ordinary lines or for inspection
 * questions. Both work out what to show from the line while drawing, and report taps through the
 * actions object with the line's uuid, so the list needs no handler of its own per card. Memo
 * compares props by identity: an edit must give a changed line a new object and leave the others
 * as they are.
 */
import { memo } from 'react';
import { isPrintable } from '../../document/categories/listing';
import type { WhichControl } from '../../document/find';
import { answerControl, valueCovert } from '../../document/lines/detailAnswers';
import { lineCard } from '../../document/lines/lineCard';
import type { InspectorFlag, ReportLine } from '../../document/types';
import { AnswerRow, CardButton, CardFrame, InformationRow } from './cardParts';

/** Each takes the line's uuid. */
export interface CardActions
  extends Record<'open' | 'comments' | 'camera' | 'menu' | 'answer', (line: string) => void> {
  /**
   * The uuid isn't enough here, because a line can have a description and additional inputs, each
   * with its own control.
   */
  choose: (line: string, which: WhichControl) => void;
}

/** The list stays mounted under the line's screens and editors, so only the card of a changed line may draw. */
interface CardProps {
  line: ReportLine;
  isNarrative: boolean;
  /** The report's colour indicators. */
  flags: InspectorFlag[] | undefined;
  blinks: boolean;
  actions: CardActions;
}

const MenuButton = ({ line, actions }: Pick<CardProps, 'line' | 'actions'>) => (
  <CardButton
    icon="Ionicons/ellipsis-vertical"
    label={`Options for ${line.prompt}`}
    onPress={() => actions.menu(line.uuid)}
  />
);

export const LineItemCard = memo(function LineItemCard({
  line,
  isNarrative,
  flags,
  blinks,
  actions,
}: CardProps) {
  const card = lineCard(line, isNarrative);
  const { description, isAnswered } = card;
  // Built once for one of two spots: after the description box if there is a description,
  // otherwise beside the name. A narrative card has the menu button alone, and the camera also
  // needs hasCamera.
  const buttons = (
    <>
      {!isNarrative && (
        <CardButton
          icon="MaterialCommunityIcons/message-reply-text"
          label={`Comments of ${line.prompt}`}
          isLit={card.hasChosenComment}
          onPress={() => actions.comments(line.uuid)}
        />
      )}
      {!isNarrative && card.hasCamera && (
        <CardButton
          icon="MaterialCommunityIcons/camera"
          label={`Camera for ${line.prompt}`}
          isLit={card.photos + card.videos > 0}
          onPress={() => actions.camera(line.uuid)}
        />
      )}
      <MenuButton line={line} actions={actions} />
    </>
  );
  return (
    <CardFrame
      {...{ line, flags, isAnswered, blinks }}
      isPrinted={isPrintable(line)}
      beside={!description && buttons}
      onPress={() => actions.open(line.uuid)}
    >
      {description && (
        <AnswerRow
          label="Description"
          text={description.text}
          onPress={() => actions.choose(line.uuid, description.which)}
        >
          {buttons}
        </AnswerRow>
      )}
      {card.additionalInputs.map(({ which, prompt, text }) => (
        <AnswerRow
          key={which.uuid}
          label={prompt}
          {...{ prompt, text }}
          onPress={() => actions.choose(line.uuid, which)}
        />
      ))}
      <InformationRow card={card} />
    </CardFrame>
  );
});

/** A question of "Inspection Details". One without an answer format opens nothing. */
export const InspectionDetailsCard = memo(function InspectionDetailsCard({
  line,
  flags,
  blinks,
  actions,
}: CardProps) {
  // Either a text or is_completed is enough, so a question marked complete without a text shows
  // the check mark over a blank box.
  const text = valueCovert(answerControl(line)?.data);
  // Shared by the frame and the box, so a tap on either leads to the same sheet.
  const answer = () => line.type && actions.answer(line.uuid);
  return (
    <CardFrame {...{ line, flags, blinks }} isAnswered={Boolean(text || line.is_completed)} onPress={answer}>
      <AnswerRow label="Answer" text={text} onPress={answer}>
        <MenuButton line={line} actions={actions} />
      </AnswerRow>
    </CardFrame>
  );
});
