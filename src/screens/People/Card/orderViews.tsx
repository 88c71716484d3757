import { View } from 'react-native';
import { Snackbar } from '@/components/overlays/Snackbar';
import { MOBILE_PHONES, type PersonData } from '@/people/personValues';
import { NoCard, PersonCard } from './PersonCard';
import { useCardNotices } from './useCardNotices';

const ROWS = [...MOBILE_PHONES, 'sendSMS', 'homePhone', 'email', 'address', 'notes'] as const;

interface OrderViewProps {
  onEditClick: () => void;
}

/** A person of an order, inside a sheet of the New Inspection form. */
function OrderView({
  person,
  reference,
  onEditClick,
}: OrderViewProps & { person: PersonData; reference: string }) {
  const { snackbar, copy } = useCardNotices([reference]);
  return (
    <View style={{ flex: 1 }}>
      <PersonCard key={person.id} person={person} rows={ROWS} onCopy={copy} onEdit={onEditClick} />
      <Snackbar {...snackbar} />
    </View>
  );
}

export const NewInspectionAgentView = ({
  agentData,
  ...rest
}: OrderViewProps & { agentData?: PersonData }) =>
  agentData ? (
    <OrderView {...rest} person={agentData} reference="editAgent" />
  ) : (
    <NoCard text="Loading agent details..." />
  );

export const NewInspectionClientView = ({
  clientData = {},
  ...rest
}: OrderViewProps & { clientData?: PersonData }) => (
  <OrderView {...rest} person={clientData} reference="editClient" />
);
