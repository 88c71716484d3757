import { type ComponentType, type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { TextLink } from '@/components/buttons/TextLink';
import { AddSvg } from '@/components/icons/AddSvg';
import { CustomMaskInputText } from '@/components/inputs/CustomMaskInputText';
import { FormScroll } from '@/components/inputs/FormScroll';
import { QavText } from '@/components/text/QavText';
import { BODY_REGULAR } from '@/foundation/constants/componentTypes';
import type { FieldKey, FormPart } from '@/people/personForms';
import { MOBILE_PHONES } from '@/people/personValues';
import { siteColors } from '@/styles/appColors';
import { LabelledCheckBox } from '../LabelledCheckBox';
import { AddressEntry } from './AddressEntry';
import { AgencyEntry } from './AgencyEntry';
import { type FormState, useEntry } from './formState';
import { TextEntry } from './TextEntry';

interface PartProps {
  state: FormState;
}

function MobilePhones({ state }: PartProps) {
  const { start, form } = state;
  const [count, setCount] = useState(start.mobilePhone3 ? 3 : start.mobilePhone2 ? 2 : 1);
  const sendSMS = useEntry(state, 'sendSMS');
  return (
    <>
      {MOBILE_PHONES.slice(0, count).map((field) => (
        <TextEntry key={field} state={state} field={field} placeholder={form.placeholder} />
      ))}
      <View>
        <LabelledCheckBox
          label="Send SMS Events"
          isChecked={sendSMS}
          onChange={(next) => state.change({ sendSMS: next })}
        />
        {count < MOBILE_PHONES.length && (
          <TextLink
            text={form.addPhoneLabel}
            icon={<AddSvg fill={siteColors.blue500} />}
            onPress={() => setCount(count + 1)}
          />
        )}
      </View>
    </>
  );
}

const TWO_DIGITS = [/\d/, /\d/];

function NumberEntry({
  state,
  field,
  label,
}: PartProps & { field: 'birthdayDay' | 'birthdayMonth'; label: string }) {
  const value = useEntry(state, field);
  return (
    <CustomMaskInputText
      label={label}
      text={String(value)}
      mask={TWO_DIGITS}
      keyboardType="numeric"
      selectTextOnFocus
      onChangeText={(digits) => state.change({ [field]: Number(digits) })}
      containerStyle={styles.half}
    />
  );
}

const Birthday = ({ state }: PartProps) => (
  <View style={styles.pair}>
    <NumberEntry state={state} field="birthdayDay" label="Birth Day" />
    <NumberEntry state={state} field="birthdayMonth" label="Birth Month" />
  </View>
);

const groups: { [Part in FormPart]?: ComponentType<PartProps> } = {
  mobilePhones: MobilePhones,
  address: AddressEntry,
  birthday: Birthday,
  agency: AgencyEntry,
};

interface PersonFieldsProps extends PartProps {
  head?: ReactNode;
  hidesNotes?: boolean;
  /** Shown in place of the address and the notes. */
  detailsNotice?: string;
}

/** The scrolling column of every person form. */
export const PersonFields = ({ state, head, hidesNotes, detailsNotice }: PersonFieldsProps) => (
  <FormScroll contentContainerStyle={styles.column}>
    {head}
    {state.form.parts.map((part) => {
      if (detailsNotice && (part === 'address' || part === 'notes')) return null;
      const Group = groups[part];
      if (Group) return <Group key={part} state={state} />;
      if (part === 'notes' && hidesNotes) return null;
      return (
        <TextEntry key={part} state={state} field={part as FieldKey} placeholder={state.form.placeholder} />
      );
    })}
    {detailsNotice && <QavText type={BODY_REGULAR}>{detailsNotice}</QavText>}
  </FormScroll>
);

const styles = StyleSheet.create({
  column: { gap: 12, padding: 16 },
  pair: { flexDirection: 'row', gap: 8 },
  half: { flex: 1 },
});
