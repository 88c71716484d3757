import { useNavigation } from '@react-navigation/native';
import { Component, type ReactNode } from 'react';
import { logFailure } from '../foundation/errorLog';
import { Oops } from './ErrorPage';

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
