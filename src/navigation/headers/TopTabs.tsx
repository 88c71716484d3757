import { useIsFocused } from '@react-navigation/native';
import { createContext, type ReactNode, use, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { InertView } from '@/components/display/InertView';
import { useSwipeToTurn } from '@/components/hooks/useSwipeToTurn';
import { PlainText } from '@/components/text/PlainText';
import { siteColors } from '@/styles/appColors';

const IsOpenTab = createContext(true);

/** Whether the user sees the calling page: its screen has the focus and its tab is open. */
export const useIsShown = (): boolean => {
  const isFocused = useIsFocused();
  return use(IsOpenTab) && isFocused;
};

interface Tab {
  title: string;
  page: ReactNode;
  /** Stands beside the title. Such a tab is wider than the others. */
  icon?: ReactNode;
  /** A press on the tab while it is open. */
  onPressAgain?: () => void;
}

interface TopTabsProps {
  /** A page belongs to its place, so a title may change. */
  tabs: readonly Tab[];
  /** The place of the tab that is open at the start. */
  first?: number;
  /** Another tab was opened. */
  onOpen?: () => void;
  /** A swipe over the page opens the neighbouring tab. */
  swipes?: boolean;
  /** A last cell of the bar that has no page. */
  after?: ReactNode;
}

/** Pages under a bar of tabs. Each is built when it is first opened, then stays. */
export function TopTabs({ tabs, first = 0, onOpen, swipes, after }: TopTabsProps) {
  const [open, setOpen] = useState(first);
  const [begun, setBegun] = useState([first]);
  const show = (index: number) => {
    if (!tabs[index]) return;
    setBegun((before) => (before.includes(index) ? before : [...before, index]));
    setOpen(index);
    onOpen?.();
  };
  const swipe = useSwipeToTurn((direction) => show(open + (direction === 'left' ? 1 : -1)));
  return (
    <View style={styles.page}>
      <View role="tablist" style={styles.bar}>
        {tabs.map(({ title, icon, onPressAgain }, index) => (
          <Pressable
            // biome-ignore lint/suspicious/noArrayIndexKey: a title may change
            key={index}
            role="tab"
            aria-selected={index === open}
            onPress={index === open ? onPressAgain : () => show(index)}
            style={[styles.tab, icon ? styles.wide : undefined, index === open && styles.open]}
          >
            <PlainText
              selectable={false}
              numberOfLines={1}
              style={[styles.title, index === open && styles.blue]}
            >
              {title}
            </PlainText>
            {icon}
          </Pressable>
        ))}
        {after && <View style={styles.tab}>{after}</View>}
      </View>
      <View {...(swipes && swipe.handlers)} style={[styles.page, swipes && swipe.style]}>
        {tabs.map(({ page }, index) => {
          const isOpen = index === open;
          return (
            begun.includes(index) && (
              // biome-ignore lint/suspicious/noArrayIndexKey: a title may change
              <InertView key={index} isInert={!isOpen} style={isOpen ? styles.page : styles.hidden}>
                <IsOpenTab value={isOpen}>{page}</IsOpenTab>
              </InertView>
            )
          );
        })}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  hidden: { display: 'none' },
  bar: {
    flexDirection: 'row',
    height: 60,
    borderBottomWidth: 1,
    borderColor: siteColors.lighterGrey,
    backgroundColor: siteColors.white,
  },
  tab: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    paddingTop: 4,
    borderBottomWidth: 4,
    borderColor: siteColors.transparent,
  },
  wide: { flex: 2.8, flexDirection: 'row', gap: 6 },
  open: { borderColor: siteColors.blue500 },
  title: { flexShrink: 1, color: siteColors.mediumGrey, fontSize: 18, lineHeight: 24 },
  blue: { color: siteColors.blue500 },
});
