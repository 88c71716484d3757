import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { QavText } from '@/components/text/QavText';
import { BODY_SEMI_BOLD, LABEL_BODY } from '@/foundation/constants/componentTypes';
import { siteColors } from '@/styles/appColors';

interface BlockProps {
  title: string;
  caption?: string;
  /** Leads on to the block's own screen. */
  link?: { text: string; onPress: () => void };
  children: ReactNode;
}

export const Block = ({ title, caption, link, children }: BlockProps) => (
  <View role="group" aria-label={title} style={styles.block}>
    <View style={styles.head}>
      <QavText role="heading" type={LABEL_BODY}>
        {title}
      </QavText>
      <QavText type={LABEL_BODY}>{caption}</QavText>
    </View>
    {children}
    {link && (
      <Pressable role="button" onPress={link.onPress} style={styles.link}>
        <QavText type={BODY_SEMI_BOLD} selectable={false} style={styles.blue}>
          {link.text}
        </QavText>
        <Icon name="MaterialIcons/navigate-next" color={siteColors.blue500} />
      </Pressable>
    )}
  </View>
);

const styles = StyleSheet.create({
  block: { gap: 10, marginBottom: 8, padding: 16, backgroundColor: siteColors.white },
  head: { flexDirection: 'row', justifyContent: 'space-between' },
  link: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    height: 44,
    marginVertical: -10,
  },
  blue: { color: siteColors.blue500 },
});
