import { Pressable, StyleSheet } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { useKeptClear } from '@/components/overlays/toastPosition';
import { PlainText } from '@/components/text/PlainText';
import { siteColors } from '@/styles/appColors';

interface FloatingButtonProps {
  label: string;
  onPress: () => void;
  /** For screen readers, when the label alone does not say what is added. */
  'aria-label'?: string;
}

/** Floats at the lower right of a page and adds something to what the page shows. */
export const FloatingButton = ({ label, onPress, ...names }: FloatingButtonProps) => (
  <Pressable
    {...names}
    ref={useKeptClear()}
    role="button"
    onPress={onPress}
    style={({ pressed }) => [styles.button, pressed && styles.pressed]}
  >
    <Icon name="MaterialIcons/add" color={siteColors.white} />
    <PlainText selectable={false} style={styles.label}>
      {label}
    </PlainText>
  </Pressable>
);

const styles = StyleSheet.create({
  button: {
    position: 'absolute',
    right: 16,
    bottom: 16,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    height: 52,
    paddingLeft: 16,
    paddingRight: 20,
    borderRadius: 26,
    backgroundColor: siteColors.purple900,
    boxShadow: '0 3px 8px #25252559',
  },
  pressed: { opacity: 0.8 },
  label: { color: siteColors.white, fontSize: 16, fontWeight: 'bold' },
});
