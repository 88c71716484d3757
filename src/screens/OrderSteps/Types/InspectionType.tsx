import { use, useState } from 'react';
import { TitleCardList } from '@/components/buttons/TitleCard';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import { INSPECTION_TYPE } from '@/foundation/constants/stepKeys';
import { fetchOrderTypesFromLocal } from '@/session/optionLists';
import { useInspectionType } from '@/store/selectors';
import { StepPage } from '../../shared/StepPage';
import { choicesOf } from '../choices';
import { type OrderStepProps, useOrderStep } from '../useOrderStep';
import { usePhoneList } from '../usePhoneList';

const TITLE = 'Type of inspection';

export function InspectionType(props: OrderStepProps) {
  const { isEdit, order, save, goOn } = useOrderStep(INSPECTION_TYPE, props);
  const loaded = useInspectionType();
  const onPhone = usePhoneList(fetchOrderTypesFromLocal, !use(GlobalContext).isOnline);
  const types = choicesOf(onPhone ?? loaded);
  const chosenId = order.TYPE_OF_INSPECTION.id;
  const [isChanged, setChanged] = useState(false);

  const choose = (id: string) => {
    if (id !== chosenId) setChanged(true);
    save(types.find((type) => type.id === id) ?? {});
  };
  return (
    <StepPage
      title={TITLE}
      isEdit={isEdit}
      canFinish={isEdit ? isChanged : Boolean(chosenId)}
      onFinish={goOn}
    >
      <TitleCardList label={TITLE} items={types} selectedTypeId={chosenId} onPress={choose} />
    </StepPage>
  );
}
