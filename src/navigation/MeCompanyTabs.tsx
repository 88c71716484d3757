import { useIsFocused } from '@react-navigation/native';
import { type ComponentType, createContext, use, useState } from 'react';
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

interface MeCompanyTabsProps {
  me: ComponentType;
  company: ComponentType;
}

const titles = ['Me', 'My Company'] as const;

/** The user's own page and the one of the whole company. Each begins when it is first opened, then stays. */
export function MeCompanyTabs({ me, company }: MeCompanyTabsProps) {
  const [open, setOpen] = useState(0);
  const [begun, setBegun] = useState([true, false]);
  const show = (place: number) => {
    setBegun((before) => before.map((was, at) => was || at === place));
    setOpen(place);
  };
  const swipe = useSwipe((direction) => show(direction === 'left' ? 1 : 0));
  return (
    <View style={styles.page}>
      <View role="tablist" style={styles.bar}>
        {titles.map((title, place) => (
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
      </View>
      <View {...swipe.handlers} style={[styles.page, swipe.style]}>
        {[me, company].map((Page, place) => {
          const isOpen = place === open;
          return (
            begun[place] && (
              <InertView key={titles[place]} isInert={!isOpen} style={isOpen ? styles.page : styles.hidden}>
                <IsOpenTab value={isOpen}>
                  <Page />
                </IsOpenTab>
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
