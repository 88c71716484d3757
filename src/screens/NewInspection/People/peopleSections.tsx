import { useState } from 'react';
import { AGENT_INFO, CUSTOMER_INFO } from '@/foundation/constants/stepKeys';
import { type ContactFields, completed, isSomebody, roles } from '@/screens/OrderSteps/People/orderPeople';
import { type OrderStepProps, useOrderStep } from '@/screens/OrderSteps/useOrderStep';
import { StepPage } from '@/screens/shared/StepPage';
import { useAgentsList, useClientsList } from '@/store/selectors';
import { shownName } from '../formRules';
import { LabelValueRow, SectionBox } from '../SectionBox';
import { PersonSheet, type Side, sides } from './PersonSheet';

interface Sheet {
  side: Side;
  page: 'add' | 'view' | 'edit';
  isOpen: boolean;
}

function PersonRow({
  side,
  contact,
  onOpen,
}: {
  side: Side;
  contact: ContactFields;
  onOpen: (sheet: Sheet) => void;
}) {
  const isTaken = isSomebody(contact);
  return (
    <SectionBox
      title={sides[side].title}
      isEmpty={!isTaken}
      onPress={() => onOpen({ side, page: isTaken ? 'view' : 'add', isOpen: true })}
    >
      <LabelValueRow value={isTaken ? shownName(contact) : ''} />
    </SectionBox>
  );
}

/** The order's client. Without one the section is only its sheet that adds one. */
export function NewInspectionClientInfo(props: OrderStepProps) {
  const { order, saveSteps, goOn: finish } = useOrderStep(CUSTOMER_INFO, props);
  const people = useClientsList();
  const client = completed(roles.client.read(order), people);
  const hasClient = isSomebody(client);
  const [sheet, setSheet] = useState<Sheet>({ side: 'client', page: 'add', isOpen: !hasClient });
  return (
    <StepPage title="Clients" label="Done" canFinish={hasClient} onFinish={finish}>
      {hasClient && <PersonRow side="client" contact={client} onOpen={setSheet} />}
      <PersonSheet
        {...{ ...sheet, order, people }}
        onEdit={() => setSheet({ ...sheet, page: 'edit' })}
        onChange={(contact, how) => {
          saveSteps(roles.client.write(order, contact));
          setSheet(how === 'removed' ? { ...sheet, page: 'add' } : { ...sheet, isOpen: false });
          if (how === 'picked') finish();
        }}
        onClose={() => {
          setSheet({ ...sheet, isOpen: false });
          if (!hasClient) finish();
        }}
      />
    </StepPage>
  );
}

/** The buyer's and the seller's agent. A change writes only its own side. */
export function NewInspectionAgentInfo(props: OrderStepProps) {
  const { order, saveSteps, goOn } = useOrderStep(AGENT_INFO, props);
  const people = useAgentsList();
  const [sheet, setSheet] = useState<Sheet>({ side: 'buyer', page: 'add', isOpen: false });
  const close = () => setSheet({ ...sheet, isOpen: false });
  return (
    <StepPage title="Agent Info" label="Done" onFinish={goOn}>
      {(['buyer', 'seller'] as const).map((side) => (
        <PersonRow
          key={side}
          side={side}
          contact={completed(roles[side].read(order), people)}
          onOpen={setSheet}
        />
      ))}
      <PersonSheet
        {...{ ...sheet, order, people }}
        onEdit={() => setSheet({ ...sheet, page: 'edit' })}
        onChange={(contact) => {
          saveSteps(roles[sheet.side].write(order, contact));
          close();
        }}
        onClose={close}
      />
    </StepPage>
  );
}
