import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { TextLink } from '@/components/buttons/TextLink';
import { WideButton } from '@/components/buttons/WideButton';
import { FormScroll } from '@/components/inputs/FormScroll';
import { LabelledInputText } from '@/components/inputs/LabelledInputText';
import { SelectField } from '@/components/inputs/SelectField';
import { Sheet } from '@/components/overlays/Sheet';
import type { FoundAddress } from '@/orders/requests/addressRequests';
import { device } from '@/platform/device';
import { AddressSearch } from '@/screens/OrderSteps/Address/AddressSearch';
import { useStateList } from '@/store/selectors';
import { type FormState, useEntry } from './formState';
import { TextEntry } from './TextEntry';

/** The "Address" box of a person form, and the sheet in which the address is typed or searched. */
export function AddressEntry({ state }: { state: FormState }) {
  const [isOpen, setOpen] = useState(false);
  const street = useEntry(state, 'addressLine1') || state.form.placeholder;
  const apartment = useEntry(state, 'addressLine2');
  const close = () => setOpen(false);
  return (
    <>
      <LabelledInputText
        label="Address"
        text={[street, apartment].filter(Boolean).join(' ')}
        disableTouch
        rightIcon
        onClick={() => {
          device.dismissKeyboard();
          setOpen(true);
        }}
      />
      <Sheet title="Address" isOpen={isOpen} onClose={close} share={0.9}>
        <AddressSheet state={state} onClose={close} />
      </Sheet>
    </>
  );
}

function AddressSheet({ state, onClose }: { state: FormState; onClose: () => void }) {
  const [isSearching, setSearching] = useState(false);
  const states = useStateList() ?? [];
  const stateId = useEntry(state, 'stateId');
  // The office lists some states twice.
  const items = states
    .filter(({ intId }, index) => states.findIndex((other) => other.intId === intId) === index)
    .map(({ name, intId }) => ({ label: name ?? '', value: String(intId) }));

  const selectAddress = ({ address, city, postcode, region }: FoundAddress) => {
    const named = items.find(({ label }) => label.toLowerCase() === region.toLowerCase());
    state.change({
      addressLine1: address,
      addressLine2: '',
      city,
      zip: postcode,
      stateId: Number(named?.value ?? 0),
    });
    onClose();
  };
  return (
    <FormScroll contentContainerStyle={styles.column}>
      {isSearching ? (
        <>
          <AddressSearch placeholder="Search" heading="Suggested addresses" onChoose={selectAddress} />
          <TextLink text="Add address manually" onPress={() => setSearching(false)} />
        </>
      ) : (
        <>
          <TextLink text="Search address" onPress={() => setSearching(true)} />
          <TextEntry state={state} field="addressLine1" />
          <TextEntry state={state} field="addressLine2" label={state.form.apartmentLabel} />
          <TextEntry state={state} field="city" />
          <SelectField
            label="State"
            placeholder="---"
            items={items}
            value={String(stateId)}
            onValueChange={(value) => state.change({ stateId: Number(value) })}
          />
          <TextEntry state={state} field="zip" />
          <WideButton text="Next" onPress={onClose} />
        </>
      )}
    </FormScroll>
  );
}

const styles = StyleSheet.create({ column: { gap: 12 } });
