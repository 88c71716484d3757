import { useState } from 'react';
import { PagerScreen } from '../../Components/media/PagerScreen';
import { mediaGroups } from '../../document/review/lists';
import { useParams } from '../../navigation/hooks';
import { documentOf, useReportStore } from '../../store/hooks';

/** The items of one group of the Media screen, page by page. */
export function Media_perview() {
  const store = useReportStore();
  const { group, index } = useParams<'Media_perview'>();
  // Read once: a pull must not change the page under the inspector's finger.
  const [items] = useState(
    () => mediaGroups(documentOf(store.getState())).find(({ key }) => key === group)?.media ?? [],
  );
  return <PagerScreen items={items} index={index} />;
}
