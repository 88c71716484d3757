import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { ActionRow } from '@/components/buttons/ActionRow';
import { Eye, File } from '@/components/icons/personIcons';
import { Sheet } from '@/components/overlays/Sheet';
import { BUYER_AGENT_DATA, CLIENT_DATA, SELLER_AGENT_DATA } from '@/foundation/storage/storageKeys';
import type { Navigation } from '@/navigation/moves';
import { navigateToAgentScreen, navigateToClientScreen } from '@/navigation/navigationHelpers';
import type { PeopleSearchRecord } from '@/people/peopleSearch';
import { useAppDispatch } from '@/store/selectors';
import * as contact from '../Card/ContactActions';
import { StartOrder, useStartOrder } from '../StartOrder';

/** What can be done with a person of the list. */
export function PersonActions({ person, onClose }: { person: PeopleSearchRecord; onClose: () => void }) {
  const dispatch = useAppDispatch();
  const navigation = useNavigation<Navigation>();
  const startOrder = useStartOrder();
  const [asksSide, setAsksSide] = useState(false);
  const { uuid, name, phone, email, type } = person;
  const isAgent = type === 'agent';
  const openView = isAgent ? navigateToAgentScreen : navigateToClientScreen;
  const closing = (act: () => void) => () => {
    onClose();
    act();
  };
  return (
    <Sheet title={name || email || ''} isOpen onClose={onClose} share={0.35} fits="atLeast">
      <ActionRow
        label="View Contact"
        icon={Eye}
        onPress={closing(() => uuid && dispatch(openView(navigation, uuid)))}
      />
      {[contact.call, contact.text, contact.email].map((action) => (
        <ActionRow
          key={action.label}
          label={action.label}
          icon={action.icon}
          onPress={closing(() => action.run(action === contact.email ? email : phone))}
        />
      ))}
      <ActionRow
        label="Start Order"
        icon={File}
        onPress={
          uuid && isAgent ? () => setAsksSide(true) : closing(() => uuid && startOrder(CLIENT_DATA, person))
        }
      />
      {asksSide && (
        <StartOrder
          title="Is this the Buyer's or Seller's Agent?"
          agent={person}
          keys={{ buyer: BUYER_AGENT_DATA, seller: SELLER_AGENT_DATA }}
          onClose={(isStarted) => (isStarted ? onClose() : setAsksSide(false))}
        />
      )}
    </Sheet>
  );
}
