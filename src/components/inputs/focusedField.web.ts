import type { HostInstance } from 'react-native';

/** The text field in `content` that has the focus. */
export function focusedField(content: HostInstance): HostInstance | undefined {
  const field = document.activeElement;
  const isInside = (content as unknown as Element).contains(field);
  // react-native-web gives its fields the methods of a host instance
  return isInside && field && 'measureLayout' in field ? (field as unknown as HostInstance) : undefined;
}
