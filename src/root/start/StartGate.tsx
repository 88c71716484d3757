import { type ReactNode, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { QavButton } from '@/components/buttons/QavButton';
import { Spinner } from '@/components/display/Spinner';
import { SpokenBox } from '@/components/display/SpokenBox';
import { SvgIcon } from '@/components/icons/SvgIcon';
import { QavText } from '@/components/text/QavText';
import { BODY_REGULAR, SOLID, TITLE } from '@/foundation/constants/componentTypes';
import { logError } from '@/foundation/logger';
import { blockerSyncQAVLogo } from '@/screens/SyncBlocker/drawings';
import { siteColors } from '@/styles/appColors';
import { SLOW_START, type StartFailure, startFailure } from './startFailures';

interface StartGateProps {
  /** Calls `onSlow` when it takes so long that the user should be told; it may still resolve afterwards. */
  prepare: (onSlow: () => void) => Promise<void>;
  children: ReactNode;
}

type Stage = 'preparing' | 'ready' | (StartFailure & { retry: () => void });

/** Shows the app after `prepare` has resolved, and a message with "Try again" when it rejects or takes too long. */
export function StartGate({ prepare, children }: StartGateProps) {
  const [stage, setStage] = useState<Stage>('preparing');

  useEffect(() => {
    if (stage !== 'preparing') return;
    prepare(() => setStage({ ...SLOW_START, retry: () => window.location.reload() })).then(
      () => setStage('ready'),
      (failure) => {
        logError(`prepareApp: ${failure}`);
        setStage({ ...startFailure(failure), retry: () => setStage('preparing') });
      },
    );
  }, [stage, prepare]);

  if (stage === 'ready') return children;
  return (
    <View style={styles.page}>
      <SvgIcon xml={blockerSyncQAVLogo} />
      {stage === 'preparing' ? (
        <Spinner aria-label="Starting" size="large" color={siteColors.blue500} />
      ) : (
        <SpokenBox message={`${stage.title}. ${stage.text}`} style={styles.failure}>
          <QavText type={TITLE} role="heading" style={styles.centred}>
            {stage.title}
          </QavText>
          <QavText type={BODY_REGULAR} style={styles.centred}>
            {stage.text}
          </QavText>
          <QavButton type={SOLID} buttonStyle={styles.button} onPress={stage.retry}>
            Try again
          </QavButton>
        </SpokenBox>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  page: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 32,
    padding: 24,
    backgroundColor: siteColors.white,
  },
  failure: { width: '100%', maxWidth: 420, gap: 16 },
  centred: { textAlign: 'center' },
  button: { alignSelf: 'center' },
});
