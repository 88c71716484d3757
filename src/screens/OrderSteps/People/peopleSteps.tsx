import { useEffect } from 'react';
import { AGENT_INFO, CUSTOMER_INFO } from '@/foundation/constants/stepKeys';
import { useAgentsList, useAppDispatch, useClientsList } from '@/store/selectors';
import { fetchAgentsList, fetchClientsList } from '@/store/session/referenceData';
import { StepPage } from '../StepPage';
import { type OrderStepProps, useOrderStep } from '../useOrderStep';
import { isSomebody, roles } from './orderPeople';
import { PersonPicker } from './PersonPicker';

/** A new order has read its lists when it began. An edit reads one only when a step needs it: they are long. */
function useListOfEdit(isEdit: boolean, fetchList: typeof fetchClientsList) {
  const dispatch = useAppDispatch();
  useEffect(() => {
    if (isEdit) void dispatch(fetchList());
  }, [isEdit, fetchList, dispatch]);
}

export function ClientInfo(props: OrderStepProps) {
  const { isEdit, order, saveSteps, goOn } = useOrderStep(CUSTOMER_INFO, props);
  const people = useClientsList();
  useListOfEdit(isEdit, fetchClientsList);
  return (
    <StepPage
      title="Customer info"
      isEdit={isEdit}
      canFinish={isSomebody(roles.client.read(order))}
      onFinish={goOn}
    >
      <PersonPicker place={roles.client} {...{ people, order, saveSteps }} />
    </StepPage>
  );
}

export function AgentInfo(props: OrderStepProps) {
  const { isEdit, order, saveSteps, goOn } = useOrderStep(AGENT_INFO, props);
  const people = useAgentsList();
  useListOfEdit(isEdit, fetchAgentsList);
  return (
    <StepPage title="Agent info" isEdit={isEdit} onFinish={goOn}>
      <PersonPicker place={roles.buyer} {...{ people, order, saveSteps }} />
      <PersonPicker place={roles.seller} {...{ people, order, saveSteps }} />
    </StepPage>
  );
}
