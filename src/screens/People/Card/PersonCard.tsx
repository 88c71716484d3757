import { type ReactNode, type Ref, useState } from 'react';
import { Pressable, ScrollView, type ScrollViewInstance, StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { OpenNew } from '@/components/icons/personIcons';
import { QavText } from '@/components/text/QavText';
import { ORDER_DETAILS_CARD_VALUE, SUB_BODY_SEMI_BOLD } from '@/foundation/constants/componentTypes';
import { NOT_APPLICABLE_STRING } from '@/foundation/constants/texts';
import { formatAddress } from '@/foundation/format/formatters';
import { tellIfNotOpened } from '@/foundation/tellIfNotOpened';
import { type FieldKey, personFields } from '@/people/personForms';
import { birthdateOf, webAddressOf } from '@/people/personTexts';
import { type PersonData, valuesOf } from '@/people/personValues';
import { links } from '@/platform/links';
import { useStateList } from '@/store/selectors';
import { siteColors } from '@/styles/appColors';
import { LabelledCheckBox } from '../LabelledCheckBox';
import { PersonHead } from '../PersonHead';
import { ContactActions, type ContactValue } from './ContactActions';

type RowKey = FieldKey | 'sendSMS' | 'address' | 'birthdate' | 'agency';

/** These show also without a value. */
const ALWAYS: readonly RowKey[] = ['mobilePhone', 'email', 'address'];
const taps: { [Key in RowKey]?: ContactValue['kind'] | 'website' } = {
  mobilePhone: 'phone',
  mobilePhone2: 'phone',
  mobilePhone3: 'phone',
  email: 'email',
  address: 'address',
  url: 'website',
  websiteUrl: 'website',
};

interface PersonCardProps {
  person: PersonData;
  /** From top to bottom; an element needs its key. */
  rows: readonly (RowKey | React.JSX.Element)[];
  /** Under the name. */
  buttons?: ReactNode;
  onCopy: (value: string) => void;
  onEdit: () => void;
  children?: ReactNode;
  ref?: Ref<ScrollViewInstance>;
}

/** An agent or a client to read, with the actions on each way of reaching them. */
export function PersonCard({ person, rows, buttons, children, ref, ...actions }: PersonCardProps) {
  const [chosen, setChosen] = useState<ContactValue>();
  const values = valuesOf(person);
  const stateName = useStateList()?.find(({ intId }) => intId === values.stateId)?.name;
  const composed = {
    address: {
      label: 'Address',
      value: formatAddress(values.addressLine1, values.addressLine2, values.city, values.zip, stateName),
    },
    birthdate: { label: 'Birthdate', value: birthdateOf(person) },
    agency: { label: 'Agency', value: person.agency?.name ?? '' },
  };

  const draw = (key: RowKey) => {
    if (key === 'sendSMS')
      return (
        <View key={key} style={styles.box}>
          <LabelledCheckBox label="Send SMS Events" isChecked={values.sendSMS} />
        </View>
      );
    const { label, value } =
      key === 'address' || key === 'birthdate' || key === 'agency'
        ? composed[key]
        : { ...personFields[key], value: values[key] };
    if (!value && !ALWAYS.includes(key)) return null;
    const kind = taps[key];
    const shown = value || NOT_APPLICABLE_STRING;
    const content = (
      <CardRow label={label}>
        <QavText type={ORDER_DETAILS_CARD_VALUE} selectable={!kind}>
          {shown}
        </QavText>
      </CardRow>
    );
    if (!kind) return <View key={key}>{content}</View>;
    return (
      <Pressable
        key={key}
        role={kind === 'website' ? 'link' : 'button'}
        aria-label={`${label}, ${shown}`}
        onPress={() => (kind === 'website' ? openWebsite(value) : setChosen({ kind, label, value }))}
        style={({ pressed }) => [styles.pressable, pressed && styles.pressed]}
      >
        <View style={styles.fill}>{content}</View>
        {kind === 'website' ? (
          <OpenNew />
        ) : (
          <Icon name="MaterialCommunityIcons/chevron-right-circle-outline" color={siteColors.darkGrey} />
        )}
      </Pressable>
    );
  };
  return (
    <>
      <ScrollView ref={ref} style={styles.page} contentContainerStyle={styles.column}>
        <View style={styles.head}>
          <PersonHead person={person} />
          {buttons}
        </View>
        {rows.map((row) => (typeof row === 'string' ? draw(row) : row))}
        {children}
      </ScrollView>
      {chosen && <ContactActions {...actions} contact={chosen} onClose={() => setChosen(undefined)} />}
    </>
  );
}

const openWebsite = (website: string) => tellIfNotOpened('openWebsite', links.open(webAddressOf(website)));

export const CardRow = ({ label, children }: { label: string; children: ReactNode }) => (
  <View style={styles.row}>
    <QavText type={SUB_BODY_SEMI_BOLD} selectable={false}>
      {`${label} `}
    </QavText>
    {children}
  </View>
);

/** In place of the card of an agent who is not loaded. */
export const NoCard = ({ text }: { text: string }) => (
  <QavText role="status" type={ORDER_DETAILS_CARD_VALUE} style={styles.noCard}>
    {text}
  </QavText>
);

const styles = StyleSheet.create({
  fill: { flex: 1 },
  page: { flex: 1, backgroundColor: siteColors.lightGrey },
  column: { gap: 2, paddingBottom: 24 },
  head: { gap: 16, marginBottom: 6, padding: 16, backgroundColor: siteColors.white },
  row: { gap: 4, paddingVertical: 12, paddingHorizontal: 16, backgroundColor: siteColors.white },
  box: { paddingHorizontal: 16, backgroundColor: siteColors.white },
  pressable: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingRight: 16,
    backgroundColor: siteColors.white,
  },
  pressed: { opacity: 0.6 },
  noCard: { margin: 'auto', padding: 24, textAlign: 'center' },
});
