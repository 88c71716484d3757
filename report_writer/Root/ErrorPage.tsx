/*
 * Draws the picture, the heading and the "Retry" button shown after an error. `ErrorPage` is the
 * version with a route of its own: it logs its parameters and works on the navigation stack.
 * `Oops` is the bare view and leaves it to the caller what "Retry" does.
 */
import { StackActions } from '@react-navigation/native';
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { Circle, Path } from 'react-native-svg';
import { QavButton } from '@/components/buttons/QavButton';
import { PlainText } from '@/components/text/PlainText';
import { useParams, useReportNavigation } from '../navigation/hooks';

/** Lies on the screen that failed; "Retry" closes both. */
export function ErrorPage() {
  const { err, page = '' } = useParams<'ErrorPage'>();
  const navigation = useReportNavigation();
  // Logs on arrival and when a parameter changes, not on every render.
  useEffect(() => {
    console.error('error', err);
    console.error('page', page);
  }, [err, page]);
  // From Intermediary, CategoryList, ErrorPage this leads to Intermediary. React Navigation keeps
  // the first screen, so with a single screen below, that one remains.
  return <Oops onRetry={() => navigation.dispatch(StackActions.pop(2))} />;
}

/**
 * Uses no navigation itself, so `ScreenBoundary` can pass a "Retry" that draws the screen again.
 */
export const Oops = ({ onRetry }: { onRetry: () => void }) => (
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
    <QavButton buttonStyle={styles.button} onPress={onRetry}>
      Retry
    </QavButton>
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
  button: { alignSelf: 'center' },
  heading: { fontSize: 20, fontWeight: '600', textAlign: 'center' },
});
