import { View, type ViewProps } from 'react-native';
import { useSpoken } from '@/components/hooks/useSpoken';

interface SpokenBoxProps extends ViewProps {
  /** Its words, for VoiceOver. */
  message: string;
}

/** Around a message that shows by itself, such as an error: every screen reader reads it at once. */
export function SpokenBox({ message, ...rest }: SpokenBoxProps) {
  useSpoken(message);
  // Android makes no native view, and so no live region, of a collapsable box without a background.
  return <View role="alert" aria-live="polite" collapsable={false} {...rest} />;
}
