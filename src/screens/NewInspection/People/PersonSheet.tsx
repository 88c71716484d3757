import { use, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { TextLink } from '@/components/buttons/TextLink';
import { WideButton } from '@/components/buttons/WideButton';
import { BlankComponent } from '@/components/display/BlankComponent';
import { useFetched } from '@/components/hooks/useFetched';
import { TopTabs } from '@/navigation/headers/TopTabs';
import type { OrderFilledData } from '@/orders/drafts/drafts';
import type { PersonData } from '@/people/personValues';
import { readStoredPerson } from '@/people/storedPerson';
import { type ContactFields, completed, NOBODY, roles } from '@/screens/OrderSteps/People/orderPeople';
import { PeopleSearch } from '@/screens/OrderSteps/People/PeopleSearch';
import { NewInspectionAgentView, NewInspectionClientView } from '@/screens/People/Card/orderViews';
import {
  BuyerAgentForm,
  ClientForm,
  type OrderFormProps,
  SellerAgentForm,
} from '@/screens/People/Form/orderForms';
import { FormSheet } from '@/screens/shared/FormSheet';
import type { Person } from '@/store/records';
import { entryOf, shownPerson } from './personEntry';

export type Side = keyof typeof roles;

type FormProps = OrderFormProps & { person?: PersonData };

export const sides = {
  client: {
    title: 'Client',
    removal: 'Remove Client',
    Form: ({ person, ...rest }: FormProps) => <ClientForm {...rest} clientData={person} />,
  },
  buyer: {
    title: "Buyer's Agent",
    removal: 'Remove Buyer Agent',
    Form: ({ person, ...rest }: FormProps) => <BuyerAgentForm {...rest} buyerAgentData={person} />,
  },
  seller: {
    title: "Seller's Agent",
    removal: 'Remove Seller Agent',
    Form: ({ person, ...rest }: FormProps) => <SellerAgentForm {...rest} sellerAgentData={person} />,
  },
};

interface PersonSheetProps {
  side: Side;
  page: 'add' | 'view' | 'edit';
  isOpen: boolean;
  order: OrderFilledData;
  people: readonly Person[];
  onEdit: () => void;
  onChange: (contact: ContactFields, how: 'picked' | 'typed' | 'removed') => void;
  onClose: () => void;
}

/** Adds, shows or edits one person of an order. The pages share one sheet, so none waits for another to close. */
export function PersonSheet(props: PersonSheetProps) {
  const { side, page, isOpen, people, onEdit, onChange, onClose } = props;
  const { title, Form } = sides[side];
  const { kind, chosen } = roles[side];
  const paddingBottom = use(SafeAreaInsetsContext)?.bottom ?? 0;
  return (
    <FormSheet
      name={title}
      isOpen={isOpen}
      onClose={onClose}
      hasArrow={page === 'view'}
      head={page === 'view' ? <TextLink text="Edit" onPress={onEdit} /> : undefined}
    >
      <View style={[styles.fill, { paddingBottom }]}>
        {page === 'add' ? (
          <TopTabs
            tabs={[
              {
                title: 'New',
                page: <Form onSaveClick={(result, changed) => onChange(entryOf(result, changed), 'typed')} />,
              },
              {
                title: 'Search',
                page: (
                  <PeopleSearch
                    people={people}
                    kind={kind}
                    placeholder="Search"
                    onChoose={(person) => onChange(chosen(person), 'picked')}
                  />
                ),
              },
            ]}
          />
        ) : (
          <HeldPerson {...props} />
        )}
      </View>
    </FormSheet>
  );
}

function HeldPerson({ side, page, order, people, onEdit, onChange }: PersonSheetProps) {
  const { Form, removal } = sides[side];
  const role = roles[side];
  // Read once, when the sheet opens, so that its content stays while it closes.
  const [{ contact, entry }] = useState({
    contact: completed(role.read(order), people),
    entry: role.entry(order),
  });
  const { answer: stored, isLoading } = useFetched(
    readStoredPerson[role.kind],
    entry.isTypedIn ? '' : contact.id,
  );
  const person = shownPerson(contact, entry, stored?.record);

  if (page === 'edit')
    return isLoading ? (
      <BlankComponent />
    ) : (
      <Form
        person={person}
        hidesNotes={!(stored?.isFromOffice || entry.isTypedIn || entry.notes)}
        onSaveClick={(result, changed) => onChange(entryOf(result, changed, entry), 'typed')}
      />
    );
  return (
    <>
      {side === 'client' ? (
        <NewInspectionClientView clientData={person} onEditClick={onEdit} />
      ) : (
        <NewInspectionAgentView agentData={person} onEditClick={onEdit} />
      )}
      <View style={styles.footer}>
        <WideButton text={removal} onPress={() => onChange(NOBODY, 'removed')} />
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  footer: { paddingVertical: 12, paddingHorizontal: 16 },
});
