import type { ComponentRef, Ref } from 'react';
import { Platform, TextInput, type TextInputProps } from 'react-native';

export type InputHandle = ComponentRef<typeof TextInput>;

export interface QavInputProps extends Omit<TextInputProps, 'ref' | 'allowFontScaling'> {
  ref?: Ref<InputHandle>;
}

/**
 * When `onChange` replaces the typed text, as a mask does, a browser moves the cursor to the end. This puts it back.
 */
const keepCursor = (field: HTMLInputElement) => {
  const typed = field.value;
  const caret = field.selectionStart;
  if (caret === null) return;
  queueMicrotask(() => {
    if (field.value === typed) return;
    const kept = Math.max(0, field.value.length - (typed.length - caret));
    field.setSelectionRange(kept, kept);
  });
};

/** The text input in every field. Like `PlainText`, it ignores the device's text size. */
export const QavInput = ({ onChange, ...rest }: QavInputProps) => (
  <TextInput
    {...rest}
    // react-native-web knows only the older property
    {...(Platform.OS === 'web' && rest.submitBehavior === 'submit' && { blurOnSubmit: false })}
    allowFontScaling={false}
    onChange={(event) => {
      if (Platform.OS === 'web') keepCursor(event.target as unknown as HTMLInputElement);
      onChange?.(event);
    }}
  />
);
