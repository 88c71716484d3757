/*
 * Frames `MediaPager` as a full screen with a back button above it. The items and the first page
 * are passed straight through, and the pager keeps track of the current page itself.
 */
import { StyleSheet, View } from 'react-native';
import { Theme } from '../../Assets/theme';
import type { AnyMedia } from '../../document/media/items';
import { useReportNavigation } from '../../navigation/hooks';
import { IconButton } from '../buttons/IconButton';
import { useInsets } from '../page/useInsets';
import { MediaPager } from './MediaPager';

/** A black screen with nothing but the pager and the way back. */
export function PagerScreen({ items, index }: { items: readonly AnyMedia[]; index: number }) {
  const navigation = useReportNavigation();
  // The top and bottom insets pad the whole screen. The left one moves only the back button, so
  // the pager keeps the full width for its pages.
  const { top, bottom, left } = useInsets();
  return (
    <View style={[styles.screen, { paddingTop: top, paddingBottom: bottom }]}>
      <View style={[styles.bar, { marginLeft: left }]}>
        <IconButton
          icon="MaterialIcons/arrow-back"
          label="Back"
          color={Theme.White}
          onPress={() => navigation.goBack()}
        />
      </View>
      <MediaPager items={items} index={index} />
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: '#000000' },
  bar: { height: 56, paddingLeft: 4, justifyContent: 'center' },
});
