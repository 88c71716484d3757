import { type ReactNode, useState } from 'react';
import { LayoutAnimation, Pressable, StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { QavText } from '@/components/text/QavText';
import { SUB_TITLE_SEMI_BOLD } from '@/foundation/constants/componentTypes';
import { siteColors } from '@/styles/appColors';

interface CollapsibleProps {
  title: string;
  /** How it starts. */
  collapsed?: boolean;
  children: ReactNode;
}

/** A block that folds under its title. */
export function Collapsible({ title, collapsed = false, children }: CollapsibleProps) {
  const [isOpen, setOpen] = useState(!collapsed);
  const toggle = () => {
    LayoutAnimation.configureNext(LayoutAnimation.Presets.easeInEaseOut);
    setOpen(!isOpen);
  };
  return (
    <View>
      <Pressable role="button" aria-label={title} aria-expanded={isOpen} onPress={toggle} style={styles.head}>
        <QavText type={SUB_TITLE_SEMI_BOLD} selectable={false}>
          {title}
        </QavText>
        <Icon
          name={isOpen ? 'MaterialIcons/expand-less' : 'MaterialIcons/expand-more'}
          color={siteColors.darkGrey}
        />
      </Pressable>
      {isOpen && <View style={styles.content}>{children}</View>}
    </View>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', padding: 16 },
  content: { gap: 16, paddingHorizontal: 16, paddingBottom: 16 },
});
