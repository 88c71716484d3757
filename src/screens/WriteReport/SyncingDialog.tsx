import { StyleSheet, View } from 'react-native';
import { Spinner } from '@/components/display/Spinner';
import { Overlay } from '@/components/overlays/Overlay';
import { QavText } from '@/components/text/QavText';
import { BODY_REGULAR, SUB_TITLE_SEMI_BOLD } from '@/foundation/constants/componentTypes';
import { siteColors } from '@/styles/appColors';

/** Blocks the screen until the running sync has ended. */
export const SyncingDialog = ({ visible }: { visible: boolean }) => (
  <Overlay visible={visible} aria-label="Syncing In Progress">
    <View style={styles.backdrop}>
      <View style={styles.box}>
        <QavText role="heading" type={SUB_TITLE_SEMI_BOLD}>
          Syncing In Progress
        </QavText>
        <Spinner aria-label="Syncing" size="large" color={siteColors.blue500} />
        <QavText type={BODY_REGULAR} style={styles.text}>
          Just a moment - We're ensuring a stable connection and good data transmission
        </QavText>
      </View>
    </View>
  </Overlay>
);

const styles = StyleSheet.create({
  backdrop: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    padding: 24,
    backgroundColor: 'rgba(37,37,37,0.6)',
  },
  box: {
    alignItems: 'center',
    gap: 20,
    maxWidth: 360,
    padding: 24,
    borderRadius: 10,
    backgroundColor: siteColors.white,
  },
  text: { textAlign: 'center' },
});
