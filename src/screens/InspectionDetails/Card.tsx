import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { QavText } from '@/components/text/QavText';
import { SUB_TITLE_SEMI_BOLD } from '@/foundation/constants/componentTypes';
import { siteColors } from '@/styles/appColors';

interface PressAreaProps {
  /** Without it nothing can be pressed. */
  onPress?: () => void;
  /** For a block without controls inside: the block itself is the button. */
  isButton?: boolean;
  children: ReactNode;
}

/**
 * A block that can be pressed anywhere. If it holds controls, one of them must be a button that does the same: screen
 * readers and the keyboard skip the block itself.
 */
export const PressArea = ({ onPress, isButton = false, children }: PressAreaProps) => (
  <Pressable
    accessible={isButton}
    tabIndex={isButton && onPress ? 0 : -1}
    role={isButton ? 'button' : undefined}
    disabled={!onPress}
    onPress={onPress}
    style={({ pressed }) => [styles.block, pressed && styles.pressed]}
  >
    {children}
  </Pressable>
);

interface CardProps extends Omit<PressAreaProps, 'isButton'> {
  title: string;
}

/** A block under its heading. With `onPress` the heading is a button with an arrow. */
export const Card = ({ title, onPress, children }: CardProps) => (
  <PressArea onPress={onPress}>
    {onPress ? (
      <Pressable role="button" aria-label={title} onPress={onPress} style={styles.head}>
        <Heading>{title}</Heading>
        <Chevron />
      </Pressable>
    ) : (
      <View style={styles.head}>
        <Heading>{title}</Heading>
      </View>
    )}
    {children}
  </PressArea>
);

export const Heading = ({ children }: { children: string }) => (
  <QavText role="heading" type={SUB_TITLE_SEMI_BOLD} selectable={false}>
    {children}
  </QavText>
);

export const Chevron = () => (
  <Icon name="MaterialIcons/navigate-next" size={24} color={siteColors.darkGrey} />
);

const styles = StyleSheet.create({
  block: { paddingVertical: 16, paddingHorizontal: 16 },
  pressed: { backgroundColor: siteColors.lighterBlue },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', marginBottom: 8 },
});
