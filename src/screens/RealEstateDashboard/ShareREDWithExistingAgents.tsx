import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { SearchBar } from '@/components/inputs/SearchBar';
import { AGENT_SMS_OPTED_OUT_WARNING } from '@/foundation/constants/texts';
import { filterByName, sortUsers } from '@/people/filterByName';
import { SendLinkSheet } from '@/screens/SendLink/SendLinkSheet';
import type { Person } from '@/store/records';
import { useAgentsList, useAppDispatch } from '@/store/selectors';
import { fetchAgentsList } from '@/store/session/referenceData';
import { siteColors } from '@/styles/appColors';
import { SingleActionListItems } from './SingleActionListItems';
import { sendDashboardLink } from './sendDashboardLink';

/** The company's agents, each of whom can be texted the link to the dashboard. */
export function ShareREDWithExistingAgents() {
  const dispatch = useAppDispatch();
  const agents = useAgentsList();
  const [wanted, setWanted] = useState('');
  const [agent, setAgent] = useState<Person>();
  const [isOpen, setOpen] = useState(false);
  const [isRead, setRead] = useState(false);
  // a sync may have brought others since the list was read
  useFocusEffect(
    useCallback(() => void dispatch(fetchAgentsList()).finally(() => setRead(true)), [dispatch]),
  );

  const sorted = useMemo(() => sortUsers(agents), [agents]);
  const found = useMemo(() => filterByName(sorted, wanted), [sorted, wanted]);
  return (
    <View style={styles.page}>
      <View style={styles.search}>
        <SearchBar onSearch={setWanted} placeholder="Search for agents (Min 3 characters)" />
      </View>
      {(isRead || agents.length > 0) && (
        <SingleActionListItems
          items={found}
          actionLabel="share"
          onPress={(chosen) => {
            setAgent(chosen);
            setOpen(true);
          }}
        />
      )}
      {agent && <AgentSheet key={agent.id} agent={agent} isOpen={isOpen} onClose={() => setOpen(false)} />}
    </View>
  );
}

interface AgentSheetProps {
  agent: Person;
  isOpen: boolean;
  onClose: () => void;
}

function AgentSheet({ agent, ...sheet }: AgentSheetProps) {
  const { id, first, last, mobilePhone, sendSMS } = agent;
  const name = `${first ?? ''} ${last ?? ''}`.trim();
  return (
    <SendLinkSheet
      {...sheet}
      title={name}
      text={[mobilePhone, !sendSMS && AGENT_SMS_OPTED_OUT_WARNING].filter(Boolean).join('\n\n')}
      label="Send Via Text Message"
      send={sendSMS ? () => sendDashboardLink(name, { agentUUID: id }) : undefined}
    />
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: siteColors.white },
  search: { paddingHorizontal: 16, backgroundColor: siteColors.lightGrey },
});
