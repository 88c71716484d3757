import { StyleSheet, View } from 'react-native';
import { LabelledInputText } from '@/components/inputs/LabelledInputText';
import { MaskTextInput } from '@/components/inputs/MaskTextInput';
import { QavText } from '@/components/text/QavText';
import { KEYBOARD_EMAIL } from '@/foundation/constants/appConstants';
import { LABEL_REGULAR_ITALIC, SUB_TITLE_SEMI_BOLD } from '@/foundation/constants/componentTypes';
import { CLIENT_SMS_OPT_OUT_WARNING } from '@/foundation/constants/texts';
import { YesOrNo } from '../YesOrNo';
import type { ContactFields } from './orderPeople';

const SMS = 'Send SMS events';

/** The fields of a client or an agent of an order. */
export function ContactForm({
  contact,
  onChange,
}: {
  contact: ContactFields;
  onChange: (contact: ContactFields) => void;
}) {
  const field = (key: 'first' | 'last' | 'email' | 'mobilePhone') => ({
    text: contact[key],
    // Keyboards add a blank after an address that they complete.
    onChangeText: (text: string) => onChange({ ...contact, [key]: key === 'email' ? text.trim() : text }),
  });
  return (
    <>
      <View style={styles.pair}>
        <LabelledInputText label="First Name" containerStyle={styles.half} {...field('first')} />
        <LabelledInputText label="Last Name" containerStyle={styles.half} {...field('last')} />
      </View>
      <LabelledInputText label="Email" keyboardType={KEYBOARD_EMAIL} {...field('email')} />
      <MaskTextInput label="Mobile Phone" {...field('mobilePhone')} />
      <View>
        <QavText type={SUB_TITLE_SEMI_BOLD}>{SMS}</QavText>
        <QavText type={LABEL_REGULAR_ITALIC}>{CLIENT_SMS_OPT_OUT_WARNING}</QavText>
      </View>
      <YesOrNo
        label={SMS}
        isYes={contact.sendSMS}
        onChange={(sendSMS) => onChange({ ...contact, sendSMS })}
      />
    </>
  );
}

const styles = StyleSheet.create({
  pair: { flexDirection: 'row', gap: 12 },
  half: { flex: 1 },
});
