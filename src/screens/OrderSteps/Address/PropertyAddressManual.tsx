import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { LabelledInputText } from '@/components/inputs/LabelledInputText';
import { PostalCodeField } from '@/components/inputs/PostalCodeField';
import { SelectField } from '@/components/inputs/SelectField';
import { AddressVerification } from './AddressVerification';
import type { OrderAddress } from './useOrderAddress';

const TEXTS = [
  { key: 'address1', label: 'Street Address' },
  { key: 'address2', label: 'Apartment, Suite, Floor' },
  { key: 'city', label: 'City' },
] as const;

/** The form in which an address is typed. */
export function PropertyAddressManual({ placeholder, ...form }: OrderAddress & { placeholder?: string }) {
  const { address } = form;
  // A new key resets `AddressVerification` after each change: its result is about the address as it was.
  const [changes, setChanges] = useState(0);
  const type = (field: string) => (text: string) => {
    if (field === 'state') form.chooseState(text);
    else form.change({ [field]: text });
    setChanges(changes + 1);
  };
  return (
    <>
      {TEXTS.map(({ key, label }) => (
        <LabelledInputText
          key={key}
          label={label}
          text={address[key]}
          placeholder={placeholder}
          onChangeText={type(key)}
        />
      ))}
      <View style={styles.pair}>
        <View style={styles.state}>
          <SelectField
            label={form.stateLabel}
            placeholder="Select a state..."
            items={form.states}
            value={address.state?.value}
            otherText={address.state?.label || undefined}
            onValueChange={type('state')}
          />
        </View>
        <PostalCodeField
          text={address.zipcode}
          placeholder={placeholder}
          onChangeText={type('zipcode')}
          containerStyle={styles.zip}
        />
      </View>
      <AddressVerification key={changes} {...form} />
    </>
  );
}

const styles = StyleSheet.create({
  pair: { flexDirection: 'row', gap: 12 },
  state: { flex: 3 },
  zip: { flex: 2 },
});
