import { StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { PlainText } from '@/components/text/PlainText';
import { Theme } from '../../Assets/theme';
import { ratingKey } from '../../document/review/categoryReview';
import {
  type CommentOverviewEntry,
  isInSummary,
  type RatingGroup,
  ratingGroups,
  ratingName,
  summaryOf,
} from '../../document/review/ratingGroups';
import type { ReportRating } from '../../document/types';
import { useReportNavigation } from '../../navigation/hooks';
import { useDocument } from '../../store/hooks';
import { CommentImage } from './CommentImage';
import { commentText } from './commentText';
import { LineCard, ReviewList } from './ReviewList';

const useRatingGroups = () => ratingGroups(useDocument((report) => report, Object.is));

export function Comments_Intermediary() {
  const { groups, commentCount } = useRatingGroups();
  return <RatedComments title="Comments" count={`${commentCount} comments`} groups={groups} />;
}

export function Comments_Summery() {
  const groups = summaryOf(useRatingGroups().groups);
  const count = groups.flatMap(({ entries }) => entries).length;
  return <RatedComments title="Summary items" count={`${count} summary items`} groups={groups} />;
}

const RatedComments = ({ groups, ...texts }: { title: string; count: string; groups: RatingGroup[] }) => (
  <ReviewList
    {...texts}
    groups={groups.map(({ rating, entries }) => ({
      key: ratingKey(rating),
      heading: `${entries.length} ${ratingName(rating)}`,
      mark: <RatingMark rating={rating} />,
      items: entries,
    }))}
    renderItem={(entry) => <CommentSubCard data={entry} />}
  />
);

const RatingMark = ({ rating }: { rating: ReportRating }) => (
  <View style={[styles.mark, { backgroundColor: rating.Color || Theme.color_primary_2 }]}>
    {isInSummary(rating) && <Icon name="MaterialIcons/flag" size={15} color={Theme.White} />}
  </View>
);

function CommentSubCard({ data: { template, category, selected } }: { data: CommentOverviewEntry }) {
  const navigation = useReportNavigation();
  const { line, comment, media } = selected;
  const at = { template, category: category.uuid, line: line.uuid };
  return (
    <LineCard
      name={`${category.prompt ?? ''}: ${line.prompt ?? ''}`}
      onPress={() => navigation.navigate('LineItemDetails', { at, initRoute: 'Comments' })}
    >
      <PlainText style={styles.text}>Comment: {commentText(comment)}</PlainText>
      <View style={styles.gallery}>
        {media.map((item) => (
          <CommentImage key={item.id} data={item} />
        ))}
      </View>
    </LineCard>
  );
}

const styles = StyleSheet.create({
  mark: {
    width: 22,
    height: 22,
    borderRadius: 4,
    borderWidth: 1,
    borderColor: 'rgba(0, 0, 0, 0.2)',
    alignItems: 'center',
    justifyContent: 'center',
  },
  text: { marginVertical: 2, fontSize: 15, color: Theme.DARK_GREY },
  gallery: { marginHorizontal: -5, flexDirection: 'row', flexWrap: 'wrap' },
});
