import { incompleteGroups } from '../../document/review/lists';
import { useReportNavigation } from '../../navigation/hooks';
import { useDocument } from '../../store/hooks';
import { LineCard, ReviewList } from './ReviewList';

export function Comments_Incomplete() {
  const navigation = useReportNavigation();
  const groups = incompleteGroups(useDocument((report) => report, Object.is)).map(
    ({ key, template, category, lines }) => ({
      key,
      heading: category.prompt,
      items: lines.map(({ uuid, prompt }) => ({
        prompt,
        at: { template, category: category.uuid, line: uuid },
      })),
    }),
  );
  return (
    <ReviewList
      title="Incomplete items"
      count={`${groups.flatMap(({ items }) => items).length} incomplete items`}
      groups={groups}
      renderItem={({ prompt, at }) => (
        <LineCard name={prompt} onPress={() => navigation.navigate('LineItemDetails', { at })} />
      )}
    />
  );
}
