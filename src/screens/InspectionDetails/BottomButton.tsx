import { use } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { Icon } from '@/components/icons/Icon';
import { useKeptClear } from '@/components/overlays/toastPosition';
import { QavText } from '@/components/text/QavText';
import { siteColors } from '@/styles/appColors';
import type { IconName } from '@/styles/glyphs';

interface BottomButtonProps {
  label: string;
  icon: IconName;
  onPress: () => void;
}

/** The page's main button, fixed under what scrolls. */
export function BottomButton({ label, icon, onPress }: BottomButtonProps) {
  const bottom = use(SafeAreaInsetsContext)?.bottom ?? 0;
  return (
    <View ref={useKeptClear()} style={[styles.bar, { paddingBottom: 10 + bottom }]}>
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
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    paddingTop: 10,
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
