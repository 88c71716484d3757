import { type HostInstance, TextInput } from 'react-native';

/** The text field that has the focus. `measureLayout` tells whether it lies in `content`. */
export const focusedField = (_content: HostInstance): HostInstance | undefined =>
  TextInput.State.currentlyFocusedInput() ?? undefined;
