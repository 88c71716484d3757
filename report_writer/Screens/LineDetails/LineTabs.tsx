import { useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';
import { InertView } from '@/components/display/InertView';
import { TagsTabBar } from '../../Components/buttons/TagsTabBar';
import type { Place } from '../../document/find';
import { useParams, useReportNavigation } from '../../navigation/hooks';
import { AddComment } from './AddComment';
import { CommentsTab } from './CommentsTab';
import { DetailsTab } from './DetailsTab';

const TABS = ['Details', 'Comments'] as const;
type Tab = (typeof TABS)[number];

/** A tab is drawn when it is first opened, and then stays mounted with its scroll position. */
export function LineTabs({ at }: { at: Place }) {
  const navigation = useReportNavigation();
  const { initRoute, action } = useParams<'LineItemDetails'>();
  const first = initRoute === 'Comments' || action === 'new' ? 'Comments' : 'Details';
  // The open tab is the first.
  const [opened, setOpened] = useState<[Tab, ...Tab[]]>([first]);
  const [isAdding, setAdding] = useState(false);
  const [added, setAdded] = useState<string>();

  // A voice command may also lead to a line that is open already. Its parameters are cleared, so that they count
  // once.
  useEffect(() => {
    if (first !== 'Comments') return;
    setOpened((tabs) => withOpen(tabs, 'Comments'));
    if (action === 'new') setAdding(true);
    navigation.setParams({ initRoute: undefined, action: undefined });
  }, [first, action, navigation]);

  const [open] = opened;
  return (
    <>
      <TagsTabBar tabs={TABS} open={open} onOpen={(tab) => setOpened(withOpen(opened, tab))} />
      {TABS.filter((tab) => opened.includes(tab)).map((tab) => (
        <InertView
          key={tab}
          role="tabpanel"
          isInert={tab !== open}
          style={tab === open ? styles.open : styles.hidden}
        >
          {tab === 'Details' ? (
            <DetailsTab at={at} />
          ) : (
            <CommentsTab at={at} added={added} onAdd={() => setAdding(true)} />
          )}
        </InertView>
      ))}
      {isAdding && <AddComment at={at} onAdded={setAdded} onClose={() => setAdding(false)} />}
    </>
  );
}

const withOpen = (tabs: Tab[], tab: Tab): [Tab, ...Tab[]] => [tab, ...tabs.filter((other) => other !== tab)];

const styles = StyleSheet.create({ open: { flex: 1 }, hidden: { display: 'none' } });
