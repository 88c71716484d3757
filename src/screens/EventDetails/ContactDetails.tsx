import { Pressable, StyleSheet, View } from 'react-native';
import { QavText } from '@/components/text/QavText';
import { BODY_BOLD } from '@/foundation/constants/componentTypes';
import { openContactLink, shownPhone } from '@/foundation/format/phones';
import type { Contact } from '@/orders/details/inspectionDetail';
import { siteColors } from '@/styles/appColors';

const phones = [
  ['workPhone', 'WORK'],
  ['homePhone', 'HOME'],
  ['mobilePhone', 'CELL'],
  ['mobilePhone2', 'CELL'],
  ['mobilePhone3', 'CELL'],
] as const;

/** The phone numbers and the e-mail address of a person. A press calls or writes. */
export const ContactDetails = ({ contactDetails }: { contactDetails: Partial<Contact> }) => (
  <View>
    {phones.map(([field, prefix]) => {
      const number = contactDetails[field];
      return number ? <ContactNumber key={field} prefix={prefix} contactNumber={shownPhone(number)} /> : null;
    })}
    {contactDetails.email ? <Email email={contactDetails.email} /> : null}
  </View>
);

/** Calls the number as it is shown. */
export const ContactNumber = ({ prefix, contactNumber }: { prefix: string; contactNumber: string }) => (
  <ContactRow label={`${prefix} ${contactNumber}`} onPress={() => openContactLink('tel', contactNumber)} />
);

export const Email = ({ email }: { email: string }) => (
  <ContactRow label={`EMAIL ${email}`} onPress={() => openContactLink('mailto', email)} />
);

const ContactRow = ({ label, onPress }: { label: string; onPress: () => void }) => (
  <Pressable role="button" onPress={onPress} style={({ pressed }) => [styles.row, pressed && styles.pressed]}>
    <QavText type={BODY_BOLD} style={styles.label}>
      {label}
    </QavText>
  </Pressable>
);

const styles = StyleSheet.create({
  row: { minHeight: 44, justifyContent: 'center', marginTop: 8, borderRadius: 5 },
  pressed: { backgroundColor: siteColors.lighterBlue },
  label: { color: siteColors.blue500 },
});
