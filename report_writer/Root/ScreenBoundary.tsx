import { useNavigation } from '@react-navigation/native';
import { Component, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { Circle, Path } from 'react-native-svg';
import { QavButton } from '@/components/buttons/QavButton';
import { PlainText } from '@/components/text/PlainText';
import { logFailure } from '../foundation/errorLog';

/** Shows the error page in the place of a screen that fails while it is drawn. The other screens stay. */
export class ScreenBoundary extends Component<{ page: string; children: ReactNode }, { hasFailed: boolean }> {
  override state = { hasFailed: false };

  static getDerivedStateFromError = () => ({ hasFailed: true });

  override componentDidCatch(error: unknown) {
    logFailure(error, `(RW) ${this.props.page}`, 'render()');
  }

  override render() {
    if (!this.state.hasFailed) return this.props.children;
    return <FailedScreen drawAgain={() => this.setState({ hasFailed: false })} />;
  }
}

function FailedScreen({ drawAgain }: { drawAgain: () => void }) {
  const navigation = useNavigation();
  return <Oops onRetry={() => (navigation.getState()?.index ? navigation.goBack() : drawAgain())} />;
}

const Oops = ({ onRetry }: { onRetry: () => void }) => (
  <View style={styles.page}>
    <Svg width={300} height={300} viewBox="0 0 100 100" aria-hidden>
      <Circle cx={50} cy={50} r={44} fill="#E7F1F8" />
      <Path d="M28 46v28h44V46L50 27z" fill="#FFFFFF" />
      <Path
        d="M21 52l29-25 29 25M28 46v28h44V46M41 52v3M59 52v3M42 66q8-7 16 0M53 30l-4 6 5 3-3 5"
        fill="none"
        stroke="#0F75BC"
        strokeWidth={2.4}
        strokeLinecap="round"
        strokeLinejoin="round"
      />
    </Svg>
    <PlainText role="heading" style={styles.heading}>
      Oops... something went wrong.
    </PlainText>
    <QavButton onPress={onRetry}>Retry</QavButton>
  </View>
);

const styles = StyleSheet.create({
  page: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 24,
    padding: 24,
    backgroundColor: '#FFFFFF',
  },
  heading: { fontSize: 20, fontWeight: '600', textAlign: 'center' },
});
