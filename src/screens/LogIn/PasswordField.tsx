import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { TextField } from '@/components/inputs/TextField';
import { QavText } from '@/components/text/QavText';
import { classes } from '@/styles/classes';
import { fieldInError } from './fieldInError';

interface PasswordFieldProps {
  label: string;
  value: string;
  isInvalid: boolean;
  onChange: (text: string) => void;
  onSubmit?: () => void;
}

/** A field whose text is hidden until the user wants to see it. */
export function PasswordField({ label, value, isInvalid, onChange, onSubmit }: PasswordFieldProps) {
  const [isShown, setShown] = useState(false);
  return (
    <View>
      <TextField
        isFocused
        label={label}
        defaultValue={value}
        onChange={onChange}
        onSubmitEditing={onSubmit}
        secureTextEntry={!isShown}
        autoComplete="current-password"
        containerStyle={isInvalid && fieldInError}
        inputStyle={styles.input}
      />
      <QavText
        selectable={false}
        style={[classes.hyperLink, styles.toggle]}
        aria-label={isShown ? 'Hide what is typed' : 'Show what is typed'}
        onPress={() => setShown(!isShown)}
      >
        {isShown ? 'HIDE' : 'SHOW'}
      </QavText>
    </View>
  );
}

const styles = StyleSheet.create({
  input: { marginRight: 64 },
  toggle: { position: 'absolute', top: 0, right: 0, bottom: 0, paddingHorizontal: 16, paddingTop: 24 },
});
