import { type ReactNode, useEffect, useState } from 'react';
import { Platform, StyleSheet, View } from 'react-native';
import { QavButton } from '@/components/buttons/QavButton';
import { Spinner } from '@/components/display/Spinner';
import { SpokenBox } from '@/components/display/SpokenBox';
import { SvgIcon } from '@/components/icons/SvgIcon';
import { QavText } from '@/components/text/QavText';
import { BODY_REGULAR, SOLID, TITLE } from '@/foundation/constants/componentTypes';
import { logError } from '@/foundation/logger';
import { blockerSyncQAVLogo } from '@/screens/SyncBlocker/drawings';
import { siteColors } from '@/styles/appColors';

interface StartGateProps {
  prepare: () => Promise<void>;
  children: ReactNode;
}

const ADVICE =
  Platform.OS === 'web'
    ? 'please try again. A private window may offer no storage: then open QAV in an ordinary one.'
    : 'please try again, or restart the device.';

type Stage = 'preparing' | 'ready' | { title: string; text: string };

const stageAfter = (failure: unknown): Stage =>
  String(failure).includes('another tab')
    ? {
        title: 'QAV is open in another tab',
        text: 'Close the other tab, then go on here. The data on this device can only be used in one place at a time.',
      }
    : {
        title: 'QAV could not start',
        text: `The data on this device could not be opened. Nothing has been lost: ${ADVICE}`,
      };

/** Shows the app after `prepare` has resolved, and a message with "Try again" when it rejects. */
export function StartGate({ prepare, children }: StartGateProps) {
  const [stage, setStage] = useState<Stage>('preparing');

  useEffect(() => {
    if (stage !== 'preparing') return;
    prepare().then(
      () => setStage('ready'),
      (failure) => {
        logError(`prepareApp: ${failure}`);
        setStage(stageAfter(failure));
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
          <QavButton type={SOLID} buttonStyle={styles.button} onPress={() => setStage('preparing')}>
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
