import { ScrollView, StyleSheet } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { siteColors } from '@/styles/appColors';
import { releaseNotes } from './releaseNotes';
import { TextListWithBullet } from './TextListWithBullet';

/** What each version of the app has brought. */
export function NewsScreen() {
  const { bottom } = useSafeAreaInsets();
  return (
    <ScrollView
      // The page has no controls: without a tab stop of its own the keyboard could not scroll it.
      tabIndex={0}
      style={styles.page}
      contentContainerStyle={[styles.notes, { paddingBottom: 60 + bottom }]}
    >
      {releaseNotes.map(({ version, month, lines }) => (
        <TextListWithBullet key={version} title={`Version ${version} (${month})`} content={lines} />
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: siteColors.white },
  notes: { gap: 28, paddingTop: 24, paddingHorizontal: 20 },
});
