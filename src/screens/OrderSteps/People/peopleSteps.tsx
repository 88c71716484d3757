import { useEffect, useState } from 'react';
import { QavText } from '@/components/text/QavText';
import { LABEL_REGULAR_ITALIC } from '@/foundation/constants/componentTypes';
import { AGENT_INFO, CUSTOMER_INFO } from '@/foundation/constants/stepKeys';
import { REQUIRED_FIELDS } from '@/foundation/constants/texts';
import { newUuid } from '@/platform/uuid';
import { useAgentsList, useAppDispatch, useClientsList } from '@/store/selectors';
import { fetchAgentsList, fetchClientsList } from '@/store/session/referenceData';
import { StepPage } from '../../shared/StepPage';
import { type OrderStepProps, useOrderStep } from '../useOrderStep';
import { ContactForm } from './ContactForm';
import { isSomebody, isValidContact, roles } from './orderPeople';
import { PersonPicker } from './PersonPicker';

/**
 * In an edit, a step loads its list of people when it opens: the lists are long. A new order has loaded them at its
 * start.
 */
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
      <PersonPicker personRole={roles.client} {...{ people, order, saveSteps }} />
    </StepPage>
  );
}

export function AgentInfo(props: OrderStepProps) {
  const { isEdit, order, saveSteps, goOn } = useOrderStep(AGENT_INFO, props);
  const people = useAgentsList();
  useListOfEdit(isEdit, fetchAgentsList);
  return (
    <StepPage title="Agent info" isEdit={isEdit} onFinish={goOn}>
      <PersonPicker personRole={roles.buyer} {...{ people, order, saveSteps }} />
      <PersonPicker personRole={roles.seller} {...{ people, order, saveSteps }} />
    </StepPage>
  );
}

/** The client's form on a page of its own. It writes at every change that leaves a valid person. */
export function CustomerInfo(props: OrderStepProps) {
  const { isEdit, order, save, goOn } = useOrderStep('CLIENT_FORM', props);
  const [stored] = useState(() => roles.client.read(order));
  const [contact, setContact] = useState(stored);
  return (
    <StepPage
      title="Customer info"
      isEdit={isEdit}
      canFinish={isValidContact(contact, stored) && !(isEdit && contact === stored)}
      onFinish={goOn}
    >
      <QavText type={LABEL_REGULAR_ITALIC}>{REQUIRED_FIELDS}</QavText>
      <ContactForm
        contact={contact}
        onChange={(typed) => {
          const changed = { ...typed, id: typed.id || newUuid() };
          setContact(changed);
          if (isValidContact(changed, stored)) save(changed);
        }}
      />
    </StepPage>
  );
}
