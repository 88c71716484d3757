import { useIsFocused } from '@react-navigation/native';
import { createContext, type ReactNode, use, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { InertView } from '@/components/display/InertView';
import { useSwipe } from '@/components/hooks/useSwipe';
import { PlainText } from '@/components/text/PlainText';
import { siteColors } from '@/styles/appColors';

const IsOpenTab = createContext(true);

/** Whether the user sees the calling page: its screen has the focus and its tab is open. */
export const useIsShown = (): boolean => {
  const isFocused = useIsFocused();
  return use(IsOpenTab) && isFocused;
};

interface TopTabsProps {
  tabs: readonly { title: string; page: ReactNode }[];
  /** A swipe over the page opens the neighbouring tab. */
  swipes?: boolean;
  /** A last cell of the bar that has no page. */
  after?: ReactNode;
}

/** Pages under a bar of tabs. Each is built when it is first opened, then stays. */
export function TopTabs({ tabs, swipes, after }: TopTabsProps) {
  const [open, setOpen] = useState(0);
  const [begun, setBegun] = useState([0]);
  const show = (place: number) => {
    if (!tabs[place]) return;
    setBegun((before) => (before.includes(place) ? before : [...before, place]));
    setOpen(place);
  };
  const swipe = useSwipe((direction) => show(open + (direction === 'left' ? 1 : -1)));
  return (
    <View style={styles.page}>
      <View role="tablist" style={styles.bar}>
        {tabs.map(({ title }, place) => (
          <Pressable
            key={title}
            role="tab"
            aria-selected={place === open}
            onPress={() => show(place)}
            style={[styles.tab, place === open && styles.open]}
          >
            <PlainText selectable={false} style={[styles.title, place === open && styles.blue]}>
              {title}
            </PlainText>
          </Pressable>
        ))}
        {after && <View style={styles.tab}>{after}</View>}
      </View>
      <View {...(swipes && swipe.handlers)} style={[styles.page, swipes && swipe.style]}>
        {tabs.map(({ title, page }, place) => {
          const isOpen = place === open;
          return (
            begun.includes(place) && (
              <InertView key={title} isInert={!isOpen} style={isOpen ? styles.page : styles.hidden}>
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
  open: { borderColor: siteColors.blue500 },
  title: { color: siteColors.mediumGrey, fontSize: 18, lineHeight: 24 },
  blue: { color: siteColors.blue500 },
});
