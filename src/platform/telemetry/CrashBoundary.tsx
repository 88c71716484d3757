import { Component, type ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { activity } from './activity';

interface Props {
  onError(error: unknown): void;
  children: ReactNode;
}

/** Catches errors while the app renders, and shows a message with "Try again" instead of an empty screen. */
export class CrashBoundary extends Component<Props, { failed: boolean }> {
  override state = { failed: false };

  static getDerivedStateFromError() {
    return { failed: true };
  }

  override componentDidCatch(error: unknown) {
    this.props.onError(error);
  }

  override render() {
    if (!this.state.failed)
      return (
        <View
          style={styles.fill}
          onStartShouldSetResponderCapture={({ nativeEvent }) => {
            activity.tell({
              kind: 'touch',
              x: Math.round(nativeEvent.pageX),
              y: Math.round(nativeEvent.pageY),
            });
            return false;
          }}
        >
          {this.props.children}
        </View>
      );
    return (
      <View style={[styles.fill, styles.centre]}>
        <Text allowFontScaling={false} role="heading" style={styles.title}>
          Something went wrong
        </Text>
        <Text allowFontScaling={false} style={styles.text}>
          What you have saved is still on this device.
        </Text>
        <Pressable role="button" style={styles.button} onPress={() => this.setState({ failed: false })}>
          <Text allowFontScaling={false} style={styles.buttonText}>
            Try again
          </Text>
        </Pressable>
      </View>
    );
  }
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  centre: { alignItems: 'center', justifyContent: 'center', padding: 24, backgroundColor: '#FFFFFF' },
  title: { fontSize: 20, fontWeight: 'bold', color: '#222222' },
  text: { fontSize: 16, color: '#555555', textAlign: 'center', marginTop: 8, marginBottom: 24 },
  button: { backgroundColor: '#1F5FA8', borderRadius: 4, paddingVertical: 12, paddingHorizontal: 32 },
  buttonText: { fontSize: 16, fontWeight: 'bold', color: '#FFFFFF' },
});
