import { ActivityIndicator, type ActivityIndicatorProps } from 'react-native';

/** An `ActivityIndicator` that screen readers can name: on phones it ignores its own `aria-label`. */
export const Spinner = ({ 'aria-label': name, ...rest }: ActivityIndicatorProps) => (
  <ActivityIndicator {...rest} accessible={Boolean(name)} accessibilityLabel={name} />
);
