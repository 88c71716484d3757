/*
 * Draws a row of equally wide tabs and reports the pressed one. It keeps no state: the parent
 * passes `open` back in after `onOpen`, and pressing the tab that is already open reports it
 * again.
 */
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { PlainText } from '@/components/text/PlainText';
import { Fonts, Theme } from '../../Assets/theme';
import { Touchable } from './Touchable';

interface TagsTabBarProps<Tab extends string> {
  tabs: readonly Tab[];
  open: Tab;
  onOpen: (tab: Tab) => void;
  style?: StyleProp<ViewStyle>;
}

/**
 * A tab's string is its key, its label and its identity at once, so the strings in `tabs` must be
 * unique. `Tab` is inferred from them, which limits `open` and `onOpen` to the same strings.
 */
export const TagsTabBar = <Tab extends string>({ tabs, open, onOpen, style }: TagsTabBarProps<Tab>) => (
  <View role="tablist" style={[styles.tabs, style]}>
    {tabs.map((tab) => (
      <Touchable
        key={tab}
        role="tab"
        aria-selected={tab === open}
        onPress={() => onOpen(tab)}
        style={[styles.tab, tab === open && styles.open]}
      >
        <PlainText style={[styles.label, tab === open && styles.openLabel]}>{tab}</PlainText>
      </Touchable>
    ))}
  </View>
);

const styles = StyleSheet.create({
  tabs: { flexDirection: 'row' },
  tab: {
    flex: 1,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderBottomWidth: 2,
    borderColor: Theme.LIGHT_GREY_BORDER,
  },
  open: { borderColor: Theme.SECONDARY_BLUE },
  label: { fontFamily: Fonts.SemiBold, fontSize: 16, color: Theme.PRIMARY_GREY },
  openLabel: { color: Theme.SECONDARY_BLUE },
});
