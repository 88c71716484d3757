import { useEffect, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import { WideButton } from '@/components/buttons/WideButton';
import { LabelledInputText } from '@/components/inputs/LabelledInputText';
import type { InputHandle } from '@/components/inputs/QavInput';
import { SpokenText } from '@/components/text/SpokenText';
import { BODY_REGULAR } from '@/foundation/constants/componentTypes';
import { type CustomListEntry, nameRefusal } from '@/orders/search/customLists';
import { siteColors } from '@/styles/appColors';

interface NameFormProps {
  /** Empty for a new list. */
  name: string;
  others: readonly CustomListEntry[];
  onSave: (name: string) => void;
}

export function NameForm({ name, others, onSave }: NameFormProps) {
  const [text, setText] = useState(name);
  const [refusal, setRefusal] = useState<string>();
  const input = useRef<InputHandle>(null);
  useEffect(() => {
    // The sheet takes the focus as it opens.
    const timer = setTimeout(() => input.current?.focus(), 100);
    return () => clearTimeout(timer);
  }, []);
  const save = () => {
    const why = nameRefusal(text.trim(), others);
    setRefusal(why);
    if (!why) onSave(text.trim());
  };
  return (
    <>
      <LabelledInputText
        label="Name"
        text={text}
        inputRef={input}
        onChangeText={(typed) => {
          setText(typed);
          setRefusal(undefined);
        }}
        returnKeyEventHandler={save}
      />
      {refusal && (
        <SpokenText type={BODY_REGULAR} style={styles.refusal}>
          {refusal}
        </SpokenText>
      )}
      <WideButton text="Save" disabled={text === ''} onPress={save} />
    </>
  );
}

const styles = StyleSheet.create({ refusal: { color: siteColors.darkRed } });
