import type { ComponentRef, Ref } from 'react';
import { TextInput, type TextInputProps } from 'react-native';

export type InputHandle = ComponentRef<typeof TextInput>;

export interface QavInputProps extends Omit<TextInputProps, 'ref' | 'allowFontScaling'> {
  ref?: Ref<InputHandle>;
}

/** The ground under every field: like the texts it keeps its size. */
export const QavInput = (props: QavInputProps) => <TextInput {...props} allowFontScaling={false} />;
