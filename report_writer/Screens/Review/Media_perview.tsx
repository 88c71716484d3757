import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Theme } from '../../Assets/theme';
import { IconButton } from '../../Components/buttons/IconButton';
import { MediaPager } from '../../Components/media/MediaPager';
import { useInsets } from '../../Components/page/useInsets';
import { mediaGroups } from '../../document/review/lists';
import { useParams, useReportNavigation } from '../../navigation/hooks';
import { documentOf, useReportStore } from '../../store/hooks';

/** The items of one group of the Media screen, page by page. */
export function Media_perview() {
  const navigation = useReportNavigation();
  const store = useReportStore();
  const { top, bottom, left } = useInsets();
  const { group, index } = useParams<'Media_perview'>();
  // Read once: a pull must not change the page under the inspector's finger.
  const [items] = useState(
    () => mediaGroups(documentOf(store.getState())).find(({ key }) => key === group)?.media ?? [],
  );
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
