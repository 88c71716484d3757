import { Pressable, StyleSheet } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { PlainText } from '@/components/text/PlainText';
import { siteColors } from '@/styles/appColors';
import { fontNames } from '@/styles/fontNames';

export const GoogleButton = ({ onPress }: { onPress: () => void }) => (
  <Pressable
    role="button"
    onPress={onPress}
    style={({ pressed }) => [styles.button, pressed && styles.pressed]}
  >
    <Icon name="Ionicons/logo-google" size={18} color={siteColors.white} />
    <PlainText selectable={false} style={styles.label}>
      Sign in with Google
    </PlainText>
  </Pressable>
);

const styles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    alignSelf: 'center',
    gap: 10,
    width: 192,
    height: 48,
    borderRadius: 5,
    backgroundColor: siteColors.black,
  },
  pressed: { opacity: 0.5 },
  label: { color: siteColors.white, fontFamily: fontNames.semiBold, fontWeight: '600', fontSize: 14 },
});
