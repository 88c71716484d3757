/*
 * Offers the template's ratings as check boxes and stores each tap on the comment or line that
 * `at` points to. There are two ways to save: `edit` stays on the screen, while `save` also leaves
 * it. Which one a tap takes depends on whether a rating was there at opening and whether one is
 * chosen now.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { Theme } from '../../Assets/theme';
import { useSaveAndLeave } from '../../Components/actions/useSaveAndLeave';
import { BorderLessButton } from '../../Components/buttons/buttons';
import { Touchable } from '../../Components/buttons/Touchable';
import { RatingChip } from '../../Components/lines/RatingChip';
import { findTemplate, listOf } from '../../document/find';
import { chooseRating, chosenRatings, clearRating } from '../../document/lines/answers';
import { chipOf } from '../../document/lines/lineCard';
import type { ReportRating } from '../../document/types';
import { useParams, useReportNavigation } from '../../navigation/hooks';
import { useDocument, useEdit } from '../../store/hooks';
import { EditorFrame } from './EditorFrame';

/**
 * The ratings of a comment or a line. Each tap saves. When it had no rating before, the first tap also closes the
 * screen.
 */
export function AddRating() {
  const { at } = useParams<'AddRating'>();
  const navigation = useReportNavigation();
  const offered = useDocument((report) => listOf<ReportRating>(findTemplate(report, at)?.rating_data));
  // Ratings are matched by name alone, so two offered ratings that share a name are shown as
  // chosen together.
  const chosen = useDocument((report) => chosenRatings(report, at).map(({ Name }) => Name));
  // Fixed at mount. Read live, it would make the DONE button appear or vanish while ratings are
  // tapped.
  const [openedWithRating] = useState(chosen.length > 0);
  const edit = useEdit('AddRating, saveRatingData');
  const { save, isSaving } = useSaveAndLeave('AddRating, saveRatingData', false);

  const toggle = (rating: ReportRating) => {
    // While the leaving save runs, further taps are ignored, so none is stored on the way out.
    if (isSaving) return;
    // Opened with no rating, a tap finds false and an empty list, so it saves and leaves. Opened
    // with "Fair" and then cleared, the list is empty too, but `openedWithRating` is still true,
    // so the next tap stays on the screen.
    const isFirst = !openedWithRating && chosen.length === 0;
    // The last argument is the new state: a tap on a chosen rating passes false.
    void (isFirst ? save : edit)(chooseRating(at, rating, !chosen.includes(rating.Name)));
  };
  return (
    <EditorFrame
      title="Add Rating"
      description="Flagged ratings will go to summary."
      button={openedWithRating ? { name: 'DONE', onPress: () => navigation.goBack() } : undefined}
    >
      {offered.map((rating) => (
        <RatingFullChip
          key={`${rating.Id} ${rating.Name}`}
          rating={rating}
          isChosen={chosen.includes(rating.Name)}
          onPress={() => toggle(rating)}
        />
      ))}
      <BorderLessButton
        name="CLEAR RATING"
        onItemClick={() => edit(clearRating(at))}
        customStyle={styles.clear}
      />
    </EditorFrame>
  );
}

interface RowProps {
  rating: ReportRating;
  isChosen: boolean;
  onPress: () => void;
}

function RatingFullChip({ rating, isChosen, onPress }: RowProps) {
  // The color is set after the spread so that it wins, and `||` replaces an empty color as well as
  // a missing one.
  const chip = chipOf(rating);
  return (
    <Touchable
      role="checkbox"
      aria-checked={isChosen}
      aria-label={chip.isInSummary ? `${chip.name}, flagged` : chip.name}
      onPress={onPress}
      style={[styles.row, isChosen && styles.chosen]}
    >
      <RatingChip {...chip} color={chip.color || Theme.color_primary_2} />
      {isChosen && <Icon name="MaterialIcons/check" color={Theme.SECONDARY_BLUE} />}
    </Touchable>
  );
}

const styles = StyleSheet.create({
  row: {
    minHeight: 56,
    marginBottom: 10,
    paddingHorizontal: 14,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    borderWidth: 1,
    borderRadius: 4,
    borderColor: Theme.LIGHT_GREY,
  },
  chosen: { borderColor: Theme.SECONDARY_BLUE, backgroundColor: Theme.LIGHT_BLUE },
  clear: { alignSelf: 'flex-start', margin: 0, paddingHorizontal: 0 },
});
