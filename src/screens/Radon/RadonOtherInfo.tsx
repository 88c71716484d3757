import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { otherInfoOf } from '@/calendar/radon/radonDraft';
import { PressableChoice } from '@/components/buttons/PressableChoice';
import { Icon } from '@/components/icons/Icon';
import { LabelledInputText } from '@/components/inputs/LabelledInputText';
import { MaskTextInput } from '@/components/inputs/MaskTextInput';
import { SelectField } from '@/components/inputs/SelectField';
import { QavText } from '@/components/text/QavText';
import * as constants from '@/foundation/constants/appConstants';
import { BODY_REGULAR, LABEL_REGULAR_ITALIC } from '@/foundation/constants/componentTypes';
import { EDIT_FEE } from '@/foundation/constants/routeNames';
import { NAME_REQUIRED_FIELDS } from '@/foundation/constants/texts';
import { isValidEmail } from '@/foundation/format/checks';
import { isValidPhone } from '@/foundation/format/phones';
import type { RadonFilledData } from '@/orders/drafts/drafts';
import { routeAfter } from '@/screens/OrderSteps/orderSteps';
import { StepPage } from '@/screens/shared/StepPage';
import { stepStyles } from '@/screens/shared/stepStyles';
import { Subtitle } from '@/screens/shared/summaryParts';
import { useEquipmentList } from '@/store/selectors';
import { siteColors } from '@/styles/appColors';
import type { IconName } from '@/styles/glyphs';
import { useRadonStep } from './useRadonStep';

type OtherInfo = NonNullable<RadonFilledData['RADON_OTHER_INFO']>;

const CONTACTS: { type: number; label: string; icon: IconName }[] = [
  { type: constants.RADON_OTHER_INFO_CUSTOMER, label: 'Customer', icon: 'MaterialIcons/person-outline' },
  {
    type: constants.RADON_OTHER_INFO_BUYER_AGENT,
    label: "Buyer's Agent",
    icon: 'MaterialIcons/real-estate-agent',
  },
  {
    type: constants.RADON_OTHER_INFO_SELLER_AGENT,
    label: "Seller's Agent",
    icon: 'MaterialIcons/real-estate-agent',
  },
  { type: constants.RADON_OTHER_INFO_CONTACT, label: 'Add a Contact', icon: 'MaterialIcons/person-add-alt' },
];

const UNKNOWN = { label: 'Unknown', value: '0' };

const isValidContact = ({ firstName, lastName, email, phone }: OtherInfo, storedPhone?: string) =>
  Boolean(firstName && lastName) &&
  (!email || isValidEmail(email)) &&
  (!phone || isValidPhone(phone, storedPhone));

/** The step that records the equipment, and whom to ask at the property. */
export function RadonOtherInfo() {
  const { isEdit, order, radon, save, goTo } = useRadonStep();
  const info = otherInfoOf(radon);
  const [storedPhone] = useState(isEdit ? info.phone : undefined);
  const change = (changes: OtherInfo) => save({ RADON_OTHER_INFO: { ...info, ...changes } });
  const field = (key: 'firstName' | 'lastName' | 'email' | 'phone') => ({
    text: info[key],
    // Keyboards add a blank after an address that they complete.
    onChangeText: (text: string) => change({ [key]: key === 'email' ? text.trim() : text }),
  });
  const equipment = (useEquipmentList() ?? [])
    .filter(({ id }, index, all) => all.findIndex((other) => other.id === id) === index)
    .map(({ id, name }) => ({ label: name ?? '', value: String(id) }));
  const isTyped = info.pointOfContactType === constants.RADON_OTHER_INFO_CONTACT;

  return (
    <StepPage
      title="Other radon info"
      label={isEdit ? 'Save' : 'Next'}
      showsEnd={isTyped}
      canFinish={!isTyped || isValidContact(info, storedPhone)}
      onFinish={() => {
        // writes the defaults shown, also when the user has changed nothing
        change({});
        goTo(isEdit ? EDIT_FEE : routeAfter('RADON_OTHER_INFO', order));
      }}
    >
      <Subtitle text="Equipment for drop" />
      <SelectField
        label="Equipment"
        placeholder={UNKNOWN.label}
        items={[UNKNOWN, ...equipment]}
        value={String(info.equipment)}
        onValueChange={(id) => change({ equipment: Number(id) })}
      />
      <Subtitle text="Point of contact" />
      <View role="radiogroup" aria-label="Point of contact" style={styles.boxes}>
        {CONTACTS.map(({ type, ...box }) => (
          <POCBox
            key={type}
            {...box}
            isSelected={type === info.pointOfContactType}
            onPress={() => change({ pointOfContactType: type })}
          />
        ))}
      </View>
      {isTyped && (
        <>
          <View>
            <Subtitle text="Enter contact info" />
            <QavText type={LABEL_REGULAR_ITALIC}>{NAME_REQUIRED_FIELDS}</QavText>
          </View>
          <View style={styles.pair}>
            <LabelledInputText label="First Name" containerStyle={styles.half} {...field('firstName')} />
            <LabelledInputText label="Last Name" containerStyle={styles.half} {...field('lastName')} />
          </View>
          <LabelledInputText label="Email" keyboardType={constants.KEYBOARD_EMAIL} {...field('email')} />
          <MaskTextInput label="Mobile Phone" {...field('phone')} />
        </>
      )}
    </StepPage>
  );
}

interface POCBoxProps {
  icon: IconName;
  label: string;
  isSelected: boolean;
  onPress: () => void;
}

const POCBox = ({ icon, label, isSelected, onPress }: POCBoxProps) => (
  <PressableChoice
    role="radio"
    aria-label={label}
    aria-checked={isSelected}
    onPress={onPress}
    style={[stepStyles.card, styles.box, isSelected && stepStyles.chosenCard]}
  >
    <Icon name={icon} size={32} color={siteColors.darkerGrey} />
    <QavText type={BODY_REGULAR} selectable={false}>
      {label}
    </QavText>
  </PressableChoice>
);

const styles = StyleSheet.create({
  boxes: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
  box: { flexDirection: 'column', flexGrow: 1, flexBasis: '40%', gap: 4 },
  pair: { flexDirection: 'row', gap: 12 },
  half: { flex: 1 },
});
