import { StyleSheet, View } from 'react-native';
import { PlainText } from '@/components/text/PlainText';
import { Fonts, Theme } from '../../Assets/theme';
import { Touchable } from '../buttons/Touchable';

const TABS = ['Optional', 'Standard'] as const;
export type LibraryTab = (typeof TABS)[number];

/** The two lists of a master template in the sheets that add categories and lines. */
export const LibraryTabs = ({ open, onOpen }: { open: LibraryTab; onOpen: (tab: LibraryTab) => void }) => (
  <View role="tablist" style={styles.tabs}>
    {TABS.map((tab) => (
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
  tabs: { marginHorizontal: 16, marginBottom: 6, flexDirection: 'row' },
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
