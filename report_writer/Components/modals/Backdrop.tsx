import { StyleSheet, View } from 'react-native';

/** Fills an overlay behind its content. Keyboard and screen reader pass it over: they have the back key. */
export const Backdrop = ({ color, onPress }: { color?: string; onPress?: () => void }) => (
  <View
    aria-hidden
    testID="backdrop"
    onStartShouldSetResponder={() => true}
    onResponderRelease={(event) => {
      // Else the browser follows a touch with a click on whatever lay beneath.
      if (event.cancelable) event.preventDefault();
      onPress?.();
    }}
    style={[StyleSheet.absoluteFill, { backgroundColor: color }]}
  />
);
