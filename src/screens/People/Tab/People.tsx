import { useIsFocused, useNavigation } from '@react-navigation/native';
import { use, useMemo, useState } from 'react';
import { Pressable, StatusBar, StyleSheet, View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { FloatingButton } from '@/components/buttons/FloatingButton';
import { useFetched } from '@/components/hooks/useFetched';
import { usePagedList } from '@/components/hooks/usePagedList';
import { Icon } from '@/components/icons/Icon';
import { SearchList } from '@/components/inputs/SearchList';
import { Sheet } from '@/components/overlays/Sheet';
import { QavText } from '@/components/text/QavText';
import { AGENTS_FILTER, CLIENTS_FILTER } from '@/foundation/constants/appConstants';
import { ORDER_DETAILS_CARD_VALUE } from '@/foundation/constants/componentTypes';
import { CREATE_AGENT, CREATE_CLIENT } from '@/foundation/constants/routeNames';
import { TopTabs } from '@/navigation/headers/TopTabs';
import { moveTo, type Navigation } from '@/navigation/moves';
import { PageFrame } from '@/navigation/PageFrame';
import { fastSearchPeople, getAgentLabel, getClientLabel, searchQuery } from '@/people/peopleSearch';
import type { PersonKind } from '@/people/personRequests';
import { useAppDispatch, useFastSearchFilter } from '@/store/selectors';
import { saveFastSearchFilter } from '@/store/slices';
import { siteColors } from '@/styles/appColors';
import { AddBox } from '../StartOrder';
import { FastSearchList } from './FastSearchList';
import { PeopleFilters } from './PeopleFilters';

const kinds = {
  agent: { entry: AGENTS_FILTER, labelsTitle: 'Agent Labels', fetchLabels: getAgentLabel },
  client: { entry: CLIENTS_FILTER, labelsTitle: 'Client Labels', fetchLabels: getClientLabel },
};

/** The company's agents and clients, as the office lists them. It needs a connection. */
export function People() {
  const { top = 0 } = use(SafeAreaInsetsContext) ?? {};
  const isFocused = useIsFocused();
  const [isSearching, setSearching] = useState(false);
  return (
    <View style={styles.page}>
      {isFocused && <StatusBar barStyle="light-content" />}
      <View style={{ height: top, backgroundColor: siteColors.blue500 }} />
      <PageFrame>
        {isSearching ? (
          <SearchView onCancel={() => setSearching(false)} />
        ) : (
          <TopTabs
            tabs={[
              { title: 'Agents', page: <PeopleList kind="agent" /> },
              { title: 'Clients', page: <PeopleList kind="client" /> },
            ]}
            after={
              <Pressable
                role="tab"
                aria-label="Search"
                onPress={() => setSearching(true)}
                style={styles.search}
              >
                <Icon name="MaterialIcons/search" size={20} color={siteColors.darkGrey} />
                <QavText type={ORDER_DETAILS_CARD_VALUE} selectable={false} style={styles.grey}>
                  Search
                </QavText>
              </Pressable>
            }
          />
        )}
        <CreateButton />
      </PageFrame>
    </View>
  );
}

function PeopleList({ kind }: { kind: PersonKind }) {
  const dispatch = useAppDispatch();
  const { entry, labelsTitle, fetchLabels } = kinds[kind];
  const filter = useFastSearchFilter()[entry]!;
  // Every saved filter is a new object and starts the list again, also with the same choices.
  const query = useMemo(() => ({ kind, ...filter }), [kind, filter]);
  const list = usePagedList(fastSearchPeople, query);
  const labels = useFetched(fetchLabels, undefined);
  return (
    <PeopleFilters
      {...{ filter, labels, labelsTitle }}
      onChange={(data) => dispatch(saveFastSearchFilter({ type: entry, data }))}
    >
      <FastSearchList {...list} />
    </PeopleFilters>
  );
}

/** A shorter text would find nearly everybody. */
const LEAST_CHARACTERS = 3;

function SearchView({ onCancel }: { onCancel: () => void }) {
  const [submitted, setSubmitted] = useState({ search: '' });
  // A saved or deleted person replaces the filters, and the search runs again.
  const filters = useFastSearchFilter();
  const query = useMemo(() => ({ ...submitted, filters }), [submitted, filters]);
  const { answer, hasFailed, retry } = useFetched(searchQuery, query);
  return (
    <>
      <SearchList
        autoFocus
        cancelButtonDynamic={false}
        onSearchText={(search) => search.length >= LEAST_CHARACTERS && setSubmitted({ search })}
        onCancel={onCancel}
      />
      <FastSearchList
        hasTags
        items={answer ?? []}
        isLoading={!answer && !hasFailed}
        {...{ hasFailed, retry }}
      />
    </>
  );
}

function CreateButton() {
  const navigation = useNavigation<Navigation>();
  const [isOpen, setOpen] = useState(false);
  const open = (route: string) => () => {
    setOpen(false);
    moveTo(navigation, route);
  };
  return (
    <>
      <FloatingButton label="Create" aria-label="Create" onPress={() => setOpen(true)} />
      <Sheet title="Create" isOpen={isOpen} onClose={() => setOpen(false)} share={0.25} fits="atLeast">
        <AddBox label="Agent" onPress={open(CREATE_AGENT)} />
        <AddBox label="Client" onPress={open(CREATE_CLIENT)} />
      </Sheet>
    </>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: siteColors.white },
  search: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    height: 44,
    paddingHorizontal: 16,
    borderRadius: 22,
    backgroundColor: siteColors.lightGreyF7,
  },
  grey: { color: siteColors.darkGrey },
});
