import { StyleSheet } from 'react-native';
import { TagsTabBar } from '../buttons/TagsTabBar';

const TABS = ['Optional', 'Standard'] as const;
export type LibraryTab = (typeof TABS)[number];

/** The two lists of a master template in the sheets that add categories and lines. */
export const LibraryTabs = (props: { open: LibraryTab; onOpen: (tab: LibraryTab) => void }) => (
  <TagsTabBar {...props} tabs={TABS} style={styles.tabs} />
);

const styles = StyleSheet.create({ tabs: { marginHorizontal: 16, marginBottom: 6 } });
