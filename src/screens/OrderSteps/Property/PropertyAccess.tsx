import { QavText } from '@/components/text/QavText';
import { NO, YES } from '@/foundation/constants/appConstants';
import { SUB_TITLE_SEMI_BOLD } from '@/foundation/constants/componentTypes';
import { PROPERTY_ACCESS } from '@/foundation/constants/stepKeys';
import { StepPage } from '../../shared/StepPage';
import { type OrderStepProps, useOrderStep } from '../useOrderStep';
import { YesOrNo } from '../YesOrNo';
import { blanks, LargeFigure } from './LargeFigure';
import { ACCESS_CODES, codesOf } from './propertyFacts';

const QUESTION = 'Does the property require an access code?';

export function PropertyAccess(props: OrderStepProps) {
  const { isEdit, order, save, goOn } = useOrderStep(PROPERTY_ACCESS, props);
  const codes = codesOf(order.PROPERTY_ACCESS);
  const isRequired = order.PROPERTY_ACCESS.isRequiredPropertyAccessCode === YES;

  const answer = (isYes: boolean) =>
    save({ ...(isYes ? codes : codesOf({})), isRequiredPropertyAccessCode: isYes ? YES : NO });
  return (
    <StepPage title={QUESTION} isEdit={isEdit} onFinish={goOn}>
      <YesOrNo label={QUESTION} isYes={isRequired} onChange={answer} />
      {isRequired && (
        <>
          <QavText role="heading" type={SUB_TITLE_SEMI_BOLD}>
            Type of access code
          </QavText>
          {ACCESS_CODES.map(({ key, name }) => (
            <LargeFigure
              key={key}
              title={`${name} Code`}
              value={codes[key]}
              placeholder={blanks(4)}
              maxLength={10}
              onChangeText={(code) => save({ ...codes, [key]: code, isRequiredPropertyAccessCode: YES })}
            />
          ))}
        </>
      )}
    </StepPage>
  );
}
