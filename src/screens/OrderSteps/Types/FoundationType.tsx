import { StackActions, useNavigation } from '@react-navigation/native';
import { useEffect } from 'react';
import { TitleCardList } from '@/components/buttons/TitleCard';
import { FOUNDATION_TYPE } from '@/foundation/constants/stepKeys';
import { useFoundationType } from '@/store/selectors';
import { StepPage } from '../../shared/StepPage';
import { choicesOf } from '../choices';
import { type OrderStepProps, useOrderStep } from '../useOrderStep';

const TITLE = 'Foundation type';

/** An order may have no foundation type: a tap on the chosen one takes it back. */
export function FoundationType(props: OrderStepProps) {
  const navigation = useNavigation();
  const { isEdit, isInSheet, order, save, goOn, nextRoute } = useOrderStep(FOUNDATION_TYPE, props);
  const types = choicesOf(useFoundationType());
  const chosenId = order.FOUNDATION_TYPE.id;

  const isSkipped = types.length === 0 && !isEdit && !isInSheet;
  useEffect(() => {
    // Replaced, or the next step's Back would return here and be sent on again.
    if (isSkipped && nextRoute) navigation.dispatch(StackActions.replace(nextRoute));
  }, [isSkipped, nextRoute, navigation]);

  const choose = (id: string) => save(types.find((type) => type.id === id && id !== chosenId) ?? {});
  return (
    <StepPage title={TITLE} isEdit={isEdit} onFinish={goOn}>
      <TitleCardList label={TITLE} items={types} selectedTypeId={chosenId} onPress={choose} />
    </StepPage>
  );
}
