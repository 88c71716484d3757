import { useNavigation } from '@react-navigation/native';
import { type ComponentProps, useEffect, useRef, useState } from 'react';
import { type ScrollViewInstance, StyleSheet, View } from 'react-native';
import { QavButtonWithMinimumWidth } from '@/components/buttons/QavButtonWithMinimumWidth';
import { useFetched } from '@/components/hooks/useFetched';
import { Snackbar } from '@/components/overlays/Snackbar';
import { QavText } from '@/components/text/QavText';
import { displayLoader } from '@/foundation/actions';
import { BODY_SEMI_BOLD, OUTLINE, SOLID } from '@/foundation/constants/componentTypes';
import { AGENT_EDIT_SCREEN, CLIENT_EDIT_SCREEN } from '@/foundation/constants/routeNames';
import * as keys from '@/foundation/storage/storageKeys';
import { moveTo, type Navigation } from '@/navigation/moves';
import { done, notDone } from '@/orders/outcome';
import {
  type AgentDetailsRecord,
  fetchLabelOfAgent,
  fetchOrderOfClient,
  type PersonRecord,
} from '@/people/personRequests';
import { MOBILE_PHONES, OTHER_PHONES } from '@/people/personValues';
import { sendREDLinkV2 } from '@/people/sendREDLinkV2';
import { useAppDispatch } from '@/store/selectors';
import { siteColors } from '@/styles/appColors';
import { StartOrder, useStartOrder } from '../StartOrder';
import { useOwnAgent, useOwnClient } from '../useOwnPerson';
import { AgentDashboard } from './AgentDashboard';
import { call, email, text } from './ContactActions';
import { CardRow, NoCard, PersonCard } from './PersonCard';
import { PersonInspections } from './PersonInspections';
import { useCardNotices } from './useCardNotices';

const SHARED_ROWS = [...MOBILE_PHONES, 'sendSMS', ...OTHER_PHONES, 'email', 'address', 'birthdate'] as const;

const ordersOfAgent = async ({ getOrders }: PersonRecord) => getOrders?.flatMap(({ id }) => id || []) ?? [];
const ordersOfClient = ({ id }: PersonRecord) => fetchOrderOfClient(id);

interface ButtonProps {
  label: string;
  onPress: () => void;
  disabled?: boolean;
  type?: typeof OUTLINE;
}

const Button = ({ label, type, ...rest }: ButtonProps) => (
  <QavButtonWithMinimumWidth
    {...rest}
    text={label}
    type={type ?? SOLID}
    containerStyle={styles.grow}
    buttonStyle={styles.button}
    labelStyle={styles.buttonLabel}
  />
);

interface PersonViewProps extends Pick<ComponentProps<typeof PersonCard>, 'rows' | 'onCopy'> {
  person: PersonRecord;
  editScreen: string;
  fetchIds: (person: PersonRecord) => Promise<string[]>;
  onStartOrder: () => void;
}

/** What the pages of an agent and of a client share: the card, its quick buttons and the inspections. */
function PersonView({ person, editScreen, fetchIds, onStartOrder, ...card }: PersonViewProps) {
  const navigation = useNavigation<Navigation>();
  const page = useRef<ScrollViewInstance>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a saved record shows from its top
  useEffect(() => page.current?.scrollTo({ y: 0, animated: false }), [person]);
  const phone = MOBILE_PHONES.map((key) => person[key]).find(Boolean);
  const buttons = (
    <View style={styles.buttons}>
      {[call, text, email].map((action) => {
        const value = action === email ? person.email : phone;
        return (
          <Button
            key={action.label}
            label={action.label}
            disabled={!value}
            onPress={() => action.run(value)}
          />
        );
      })}
      <Button label="Start Order" onPress={onStartOrder} />
    </View>
  );
  return (
    <PersonCard
      {...card}
      ref={page}
      person={person}
      buttons={buttons}
      onEdit={() => moveTo(navigation, editScreen)}
    >
      <PersonInspections person={person} fetchIds={fetchIds} />
    </PersonCard>
  );
}

export function ClientView() {
  const client = useOwnClient();
  const startOrder = useStartOrder();
  const { snackbar, copy } = useCardNotices(['editClient', 'createClient']);
  if (!client) return <NoCard text="Loading client details..." />;
  return (
    <>
      <PersonView
        key={client.id}
        person={client}
        rows={[...SHARED_ROWS, 'url', 'notes']}
        editScreen={CLIENT_EDIT_SCREEN}
        fetchIds={ordersOfClient}
        onCopy={copy}
        onStartOrder={() => startOrder(keys.CLIENT_DATA_ORIGINAL_FORMAT, client)}
      />
      <Snackbar {...snackbar} />
    </>
  );
}

export function AgentView() {
  const agent = useOwnAgent();
  return agent ? <AgentPage key={agent.id} agent={agent} /> : <NoCard text="Loading agent details..." />;
}

function AgentPage({ agent }: { agent: AgentDetailsRecord }) {
  const dispatch = useAppDispatch();
  const { snackbar, showSnackBar, copy } = useCardNotices(
    ['editAgent', 'createAgent'],
    'Copied successfully!',
  );
  const [sheet, setSheet] = useState<'startOrder' | 'dashboard'>();
  const close = () => setSheet(undefined);

  const sendLink = async (typedNumber: string, contactTypes: number[]) => {
    close();
    dispatch(displayLoader(true));
    const { status, message } = await sendREDLinkV2(agent.id, contactTypes, typedNumber);
    dispatch(displayLoader(false));
    showSnackBar(
      status === 'error' ? notDone(message?.join('\n') || 'Failed to send link') : done('RED Link Sent!'),
    );
  };
  const dashboard = (
    <CardRow key="dashboard" label="RED Dashboard URL">
      <View style={styles.buttons}>
        <Button type={OUTLINE} label="Send via SMS" onPress={() => setSheet('dashboard')} />
        <Button
          type={OUTLINE}
          label="Copy to Clipboard"
          disabled={!agent.dashboardUrl}
          onPress={() => copy(agent.dashboardUrl)}
        />
      </View>
    </CardRow>
  );
  return (
    <>
      <PersonView
        person={agent}
        rows={[
          ...SHARED_ROWS,
          'websiteUrl',
          dashboard,
          'agency',
          'notes',
          <Labels key="labels" agentUUID={agent.id} />,
        ]}
        editScreen={AGENT_EDIT_SCREEN}
        fetchIds={ordersOfAgent}
        onCopy={copy}
        onStartOrder={() => setSheet('startOrder')}
      />
      <Snackbar {...snackbar} />
      {sheet === 'dashboard' && <AgentDashboard agentDetails={agent} onSubmit={sendLink} onClose={close} />}
      {sheet === 'startOrder' && (
        <StartOrder
          title={`Is ${agent.first ?? 'this'} the buyer's or seller's agent`}
          agent={agent}
          keys={{
            buyer: keys.BUYER_AGENT_DATA_ORIGINAL_FORMAT,
            seller: keys.SELLER_AGENT_DATA_ORIGINAL_FORMAT,
          }}
          onClose={close}
        />
      )}
    </>
  );
}

function Labels({ agentUUID }: { agentUUID: string }) {
  const { answer: labels } = useFetched(fetchLabelOfAgent, agentUUID);
  return labels?.length ? (
    <CardRow label="Labels">
      <View style={styles.buttons}>
        {labels.map(({ name, color }) => (
          <QavText
            key={name}
            type={BODY_SEMI_BOLD}
            style={[styles.chip, color ? { backgroundColor: `#${color}` } : null]}
          >
            {name}
          </QavText>
        ))}
      </View>
    </CardRow>
  ) : null;
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  grow: { flexGrow: 1 },
  button: { alignSelf: 'stretch', minWidth: 0, height: 44 },
  buttonLabel: { paddingHorizontal: 10 },
  chip: {
    overflow: 'hidden',
    paddingVertical: 2,
    paddingHorizontal: 12,
    borderRadius: 14,
    color: siteColors.white,
    backgroundColor: siteColors.darkGrey,
  },
});
