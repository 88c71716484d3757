import { StyleSheet, View } from 'react-native';
import { TextLink } from '@/components/buttons/TextLink';
import { useInternetStatus } from '@/components/hooks/useInternetStatus';
import { QavText } from '@/components/text/QavText';
import { ORDER_DETAILS_CARD_VALUE } from '@/foundation/constants/componentTypes';
import { NO_CONNECTION, TRY_AGAIN } from '@/foundation/constants/texts';
import { siteColors } from '@/styles/appColors';

/** Shown in place of content that could not be loaded: the reason, and "Try again". */
export function LoadFailed({ onRetry, text = TRY_AGAIN }: { onRetry: () => void; text?: string }) {
  const { online } = useInternetStatus();
  return (
    <View role="status" style={styles.block}>
      <QavText type={ORDER_DETAILS_CARD_VALUE} style={styles.text}>
        {online === false ? NO_CONNECTION : text}
      </QavText>
      <View>
        <TextLink text="Try again" onPress={onRetry} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  block: { alignItems: 'center', padding: 16 },
  text: { color: siteColors.darkerGrey, textAlign: 'center' },
});
