import { useState } from 'react';
import { PagerScreen } from '../../Components/media/PagerScreen';
import { libraryOf } from '../../document/mediaLibrary/entries';
import { filtered } from '../../document/mediaLibrary/filters';
import { useParams } from '../../navigation/hooks';
import { documentOf, useReportStore } from '../../store/hooks';

/** What the library's grid showed, page by page. */
export function RML_Preview() {
  const store = useReportStore();
  const { filter, entry } = useParams<'RML_Preview'>();
  // Read once: a pull must not change the page under the inspector's finger.
  const [pages] = useState(() => {
    const entries = filtered(libraryOf(documentOf(store.getState())), filter);
    const index = entries.findIndex(({ key }) => key === entry);
    return { items: entries.map(({ item }) => item), index: Math.max(index, 0) };
  });
  return <PagerScreen {...pages} />;
}
