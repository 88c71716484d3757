import { Platform, View, type ViewProps } from 'react-native';

interface InertViewProps extends ViewProps {
  isInert: boolean;
}

const isWeb = Platform.OS === 'web';

/** With `isInert`, screen readers and the keyboard skip its content, which may still be visible. */
export function InertView({ isInert, ...rest }: InertViewProps) {
  // react-native-web drops the attribute
  const mark = (view: unknown) => {
    if (isWeb && view) (view as HTMLElement).inert = isInert;
  };
  return (
    <View
      {...rest}
      ref={mark}
      aria-hidden={isInert}
      {...(!isWeb && { importantForAccessibility: isInert ? 'no-hide-descendants' : 'auto' })}
    />
  );
}
