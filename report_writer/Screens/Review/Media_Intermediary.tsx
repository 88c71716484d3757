import { StyleSheet, View } from 'react-native';
import { Touchable } from '../../Components/buttons/Touchable';
import { isVideo } from '../../document/media/items';
import { type MediaOverviewGroup, mediaGroups } from '../../document/review/lists';
import { useParams, useReportNavigation } from '../../navigation/hooks';
import { useDocument } from '../../store/hooks';
import { CommentImage, IMAGES_IN_A_ROW } from './CommentImage';
import { ReviewList } from './ReviewList';

interface Row {
  group: MediaOverviewGroup;
  /** The place in the group of the row's first item. */
  start: number;
}

const rowsOf = (group: MediaOverviewGroup): Row[] =>
  Array.from({ length: Math.ceil(group.media.length / IMAGES_IN_A_ROW) }, (_, row) => ({
    group,
    start: row * IMAGES_IN_A_ROW,
  }));

/** All photos and videos of the report's categories and forms. */
export function Media_Intermediary() {
  const groups = mediaGroups(useDocument((report) => report, Object.is));
  return (
    <ReviewList
      title="Media"
      count={useParams<'Media_Intermediary'>()?.info}
      groups={groups.map((group) => ({ key: group.key, heading: group.category_name, items: rowsOf(group) }))}
      renderItem={(row) => <Thumbnails {...row} />}
    />
  );
}

function Thumbnails({ group, start }: Row) {
  const navigation = useReportNavigation();
  return (
    <View style={styles.row}>
      {group.media.slice(start, start + IMAGES_IN_A_ROW).map((item, column) => (
        <Touchable
          // biome-ignore lint/suspicious/noArrayIndexKey: the list reuses its rows, and copied lines share item ids
          key={column}
          aria-label={`${group.category_name} ${isVideo(item) ? 'video' : 'photo'} ${start + column + 1}`.trim()}
          onPress={() => navigation.navigate('Media_perview', { group: group.key, index: start + column })}
        >
          <CommentImage data={item} />
        </Touchable>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({ row: { marginHorizontal: 11, flexDirection: 'row' } });
