import { Pressable, StyleSheet } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { Icon } from '@/components/icons/Icon';
import { QavText } from '@/components/text/QavText';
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
    <Pressable
      role="button"
      onPress={onPress}
      style={({ pressed }) => [styles.button, pressed && styles.pressed]}
    >
      <Icon name={icon} size={20} color={siteColors.white} />
      <QavText selectable={false} style={styles.label}>
        {label}
      </QavText>
    </Pressable>
  </SafeAreaView>
);

const styles = StyleSheet.create({
  bar: {
    paddingVertical: 10,
    paddingHorizontal: 16,
    borderTopWidth: 1,
    borderTopColor: siteColors.lighterGrey,
  },
  button: {
    width: '100%',
    maxWidth: 560,
    height: 50,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    alignSelf: 'center',
    borderRadius: 4,
    backgroundColor: siteColors.blue500,
  },
  pressed: { opacity: 0.5 },
  label: { color: siteColors.white, fontSize: 16, fontWeight: 'bold' },
});
