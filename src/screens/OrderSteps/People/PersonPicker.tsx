import { use, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { QavButtonWithMinimumWidth as Button } from '@/components/buttons/QavButtonWithMinimumWidth';
import { FormScroll } from '@/components/inputs/FormScroll';
import { QavText } from '@/components/text/QavText';
import {
  LABEL_REGULAR_ITALIC,
  LINK,
  ORDER_DETAILS_CARD_KEY,
  SOLID,
} from '@/foundation/constants/componentTypes';
import { REQUIRED_FIELDS } from '@/foundation/constants/texts';
import type { OrderFilledData } from '@/orders/drafts/drafts';
import { nameOf } from '@/people/personValues';
import { device } from '@/platform/device';
import { newUuid } from '@/platform/uuid';
import type { Person } from '@/store/records';
import { siteColors } from '@/styles/appColors';
import { FormSheet } from '../../shared/FormSheet';
import { useSheetInput } from '../../shared/sheetInput';
import { ContactForm } from './ContactForm';
import { type ContactFields, completed, isSomebody, isValidContact, NOBODY, type Role } from './orderPeople';
import { PeopleSearch } from './PeopleSearch';
import { PersonBox } from './PersonBox';

interface PersonPickerProps {
  personRole: Role;
  people: readonly Person[];
  order: OrderFilledData;
  saveSteps: (steps: Partial<OrderFilledData>) => void;
}

/** Chooses, types in, changes or removes one person of an order. */
export function PersonPicker({ personRole, people, order, saveSteps }: PersonPickerProps) {
  const contact = completed(personRole.read(order), people);
  // `edited` is the person with whom the sheet was opened, kept so that its content stays while it closes.
  const [{ isOpen, edited }, setSheet] = useState<{ isOpen: boolean; edited?: ContactFields }>({
    isOpen: false,
  });
  const close = () => setSheet({ isOpen: false, edited });
  const save = (saved: ContactFields) => {
    saveSteps(personRole.write(order, saved));
    close();
  };
  const isTaken = isSomebody(contact);
  return (
    <>
      <PersonBox
        heading={personRole.heading}
        name={isTaken ? nameOf(contact) : undefined}
        addLabel={personRole.addLabel}
        onPress={() => setSheet({ isOpen: true, edited: isTaken ? contact : undefined })}
      />
      <FormSheet name={edited ? personRole.heading : personRole.sheetTitle} isOpen={isOpen} onClose={close}>
        {edited ? (
          <Form stored={edited} onSave={save} onRemove={() => save(NOBODY)} />
        ) : (
          <Adding personRole={personRole} people={people} onSave={save} />
        )}
      </FormSheet>
    </>
  );
}

/** Text messages are off until the user turns them on. */
const EMPTY_FORM: ContactFields = { ...NOBODY, sendSMS: false };

const TABS = ['Search existing', 'Create new'];

/** Both tabs stay mounted, so that the form keeps what was typed while the user looks into the list. */
function Adding({
  personRole,
  people,
  onSave,
}: Pick<PersonPickerProps, 'personRole' | 'people'> & Pick<FormProps, 'onSave'>) {
  const [shown, setShown] = useState(0);
  return (
    <>
      <View role="tablist" style={styles.tabs}>
        {TABS.map((tab, index) => (
          <Pressable
            key={tab}
            role="tab"
            aria-selected={index === shown}
            onPress={() => {
              device.dismissKeyboard();
              setShown(index);
            }}
            style={[styles.tab, index === shown && styles.shownTab]}
          >
            <QavText
              type={ORDER_DETAILS_CARD_KEY}
              selectable={false}
              style={index !== shown && styles.otherTab}
            >
              {tab}
            </QavText>
          </Pressable>
        ))}
      </View>
      <View style={shown === 0 ? styles.fill : styles.hidden}>
        <PeopleSearch
          people={people}
          kind={personRole.kind}
          onChoose={(person) => onSave(personRole.chosen(person))}
        />
      </View>
      <View style={shown === 1 ? styles.fill : styles.hidden}>
        <Form stored={EMPTY_FORM} onSave={onSave} />
      </View>
    </>
  );
}

interface FormProps {
  stored: ContactFields;
  onSave: (contact: ContactFields) => void;
  /** Given for a person who is on the order already. */
  onRemove?: () => void;
}

function Form({ stored, onSave, onRemove }: FormProps) {
  const [contact, setContact] = useState(stored);
  useSheetInput(contact !== stored);
  const bottom = use(SafeAreaInsetsContext)?.bottom ?? 0;
  return (
    <>
      <FormScroll contentContainerStyle={styles.form}>
        <QavText type={LABEL_REGULAR_ITALIC}>{REQUIRED_FIELDS}</QavText>
        <ContactForm contact={contact} onChange={setContact} />
      </FormScroll>
      <View style={[styles.buttons, { paddingBottom: 12 + bottom }]}>
        {onRemove && (
          <Button
            type={LINK}
            text="Remove"
            onPress={onRemove}
            containerStyle={styles.fill}
            buttonStyle={styles.button}
          />
        )}
        <Button
          type={SOLID}
          text={onRemove ? 'UPDATE' : 'SAVE'}
          disabled={contact === stored || !isValidContact(contact, stored)}
          // With a UUID from the phone, an order that is sent twice does not create the person twice.
          onPress={() => onSave({ ...contact, id: contact.id || newUuid() })}
          containerStyle={styles.fill}
          buttonStyle={styles.button}
        />
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  hidden: { display: 'none' },
  tabs: { flexDirection: 'row' },
  tab: {
    flex: 1,
    alignItems: 'center',
    paddingVertical: 12,
    borderBottomWidth: 2,
    borderBottomColor: siteColors.borderGreyE9,
  },
  shownTab: { borderBottomColor: siteColors.blue500 },
  otherTab: { color: siteColors.darkGrey },
  form: { gap: 12, paddingVertical: 12, paddingHorizontal: 16 },
  buttons: {
    flexDirection: 'row',
    gap: 12,
    paddingTop: 12,
    paddingHorizontal: 16,
    borderTopWidth: 1,
    borderTopColor: siteColors.lighterGrey,
  },
  button: { height: 50 },
});
