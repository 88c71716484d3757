/*
 * Draws the shared text fields in one titled group, each wired to state held here. A field reports
 * through its callback, the state changes, and the new value is handed back to the field or shown
 * in a line under it. Phone and search are echoed that way, so what a field reports can be
 * compared with what it displays. The state lives only as long as the component does.
 */
import { useRef, useState } from 'react';
import { CustomMaskInputText } from '@/components/inputs/CustomMaskInputText';
import { LabelledInputText } from '@/components/inputs/LabelledInputText';
import { MaskTextInput } from '@/components/inputs/MaskTextInput';
import { phoneMask } from '@/components/inputs/mask';
import type { InputHandle } from '@/components/inputs/QavInput';
import { SearchBar } from '@/components/inputs/SearchBar';
import { TextField } from '@/components/inputs/TextField';
import { QavText } from '@/components/text/QavText';
import { notices } from '@/platform/notices';
import { classes } from '@/styles/classes';
import { Group } from './Group';

export function FieldSamples() {
  const [email, setEmail] = useState('');
  const [name, setName] = useState('Ann');
  const [notes, setNotes] = useState('');
  const [street, setStreet] = useState('');
  const [phone, setPhone] = useState('');
  // Fax and price start as bare digits. The phone mask, or the "$ " prefix and the "," delimiter,
  // reach the field separately as `mask`.
  const [fax, setFax] = useState('5551234567');
  const [price, setPrice] = useState('450000');
  const [found, setFound] = useState('');
  // Each ref belongs to one field, since two fields sharing a ref would overwrite each other's
  // handle.
  const streetInput = useRef<InputHandle>(null);
  const faxInput = useRef<InputHandle>(null);
  const priceInput = useRef<InputHandle>(null);
  // An empty address shows no message. "ann" does, and "ann@" no longer does, because only the "@"
  // is looked for.
  const isMissing = email !== '' && !email.includes('@');
  return (
    <Group title="Fields">
      <TextField label="Email" keyboardType="email-address" defaultValue={email} onChange={setEmail} />
      {isMissing && <QavText style={classes.errorMessage}>Please enter a valid email address.</QavText>}
      <TextField label="Company key" defaultValue="acme" disabled onChange={() => {}} />
      <TextField isFocused label="First Name" defaultValue={name} onChange={setName} />
      <TextField isFocused multiline label="Notes" defaultValue={notes} onChange={setNotes} />
      <MaskTextInput label="Mobile Phone" text={phone} onChangeText={setPhone} />
      <QavText>{`Phone: ${phone}`}</QavText>
      <LabelledInputText
        label="Street Address"
        placeholder="---"
        text={street}
        onChangeText={setStreet}
        inputRef={streetInput}
      />
      <LabelledInputText
        label="State"
        text="Ohio"
        disableTouch
        rightIcon
        onClick={() => notices.toast('State', 'short')}
      />
      <CustomMaskInputText
        label="Fax"
        text={fax}
        mask={phoneMask}
        onChangeText={setFax}
        inputRef={faxInput}
      />
      <CustomMaskInputText
        label="Sale Price"
        placeholder="---"
        text={price}
        mask={{ prefix: '$ ', delimiter: ',' }}
        onChangeText={setPrice}
        keyboardType="numeric"
        inputRef={priceInput}
      />
      <SearchBar placeholder="Search for inspectors (Min 3 characters)" onSearch={setFound} />
      <QavText>{`Searching for: ${found}`}</QavText>
    </Group>
  );
}
