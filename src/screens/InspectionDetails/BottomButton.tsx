import { StyleSheet } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { Icon } from '@/components/Icon';
import { QavButton } from '@/components/QavButton';
import { SOLID } from '@/foundation/componentTypes';
import { siteColors } from '@/styles/appColors';
import type { IconName } from '@/styles/glyphs';

interface BottomButtonProps {
  label: string;
  icon: IconName;
  onPress: () => void;
}

/** The page's main button, fixed under what scrolls. */
export const BottomButton = ({ label, icon, onPress }: BottomButtonProps) => (
  <SafeAreaView edges={['bottom']} style={styles.bar}>
    <QavButton
      type={SOLID}
      aria-label={label}
      buttonStyle={styles.button}
      labelStyle={styles.label}
      onPress={onPress}
    >
      <Icon name={icon} size={18} color={siteColors.white} />
      {`  ${label}`}
    </QavButton>
  </SafeAreaView>
);

const styles = StyleSheet.create({
  bar: {
    paddingVertical: 10,
    paddingHorizontal: 16,
    borderTopWidth: 1,
    borderTopColor: siteColors.lighterGrey,
  },
  button: { width: '100%', maxWidth: 560, alignSelf: 'center' },
  label: { fontSize: 16 },
});
