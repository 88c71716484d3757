import { useMemo, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { lightContentStatusBarScreen } from '@/components/display/statusBarScreens';
import { useFetched } from '@/components/hooks/useFetched';
import { Icon } from '@/components/icons/Icon';
import { SearchList } from '@/components/inputs/SearchList';
import { INSPECTION_SEARCH_TAB } from '@/foundation/constants/appConstants';
import { TopTabs } from '@/navigation/headers/TopTabs';
import { PageFrame } from '@/navigation/PageFrame';
import { isUserOnPhone } from '@/orders/search/inspectors';
import { device } from '@/platform/device';
import { useLoggedInUser } from '@/store/selectors';
import { siteColors } from '@/styles/appColors';
import { CustomSearch } from './Custom/CustomSearch';
import {
  INITIAL_FILTERS,
  useInspectionSearchAllFilterStore,
  useInspectionSearchFilterStore,
  useInspectionSearchMeFilterStore,
} from './filterStores';
import { InspectionFilters } from './InspectionFilters';
import { ResultList } from './ResultList';

const { setState: setMyFilters } = useInspectionSearchMeFilterStore;
const { setState: setAllFilters } = useInspectionSearchAllFilterStore;
const { setState: setTextFilters } = useInspectionSearchFilterStore;

/** The Inspections tab. A user whom the phone does not know yet gets the text search alone. */
export function Inspection() {
  const { intId } = useLoggedInUser();
  const { answer: isFound, hasFailed } = useFetched(isUserOnPhone, intId);
  const [isSearching, setSearching] = useState(false);
  const [customLabel, setCustomLabel] = useState('Custom');
  const [showsResults, setShowsResults] = useState(false);
  const userId = isFound ? Number(intId) : 0;

  const tabs = [
    { title: 'Me', page: <MeList userId={userId} /> },
    { title: 'All', page: <AllList /> },
    {
      title: customLabel,
      icon: <CustomArrow isDown={showsResults} />,
      onPressAgain: () => setShowsResults(!showsResults),
      page: (
        <CustomSearch
          userId={userId}
          showsResults={showsResults}
          onApply={() => setShowsResults(true)}
          onCustomTabUpdate={setCustomLabel}
        />
      ),
    },
  ];
  const searchTab = (
    <Pressable
      role="tab"
      aria-label="Search"
      aria-selected={false}
      onPress={() => {
        setShowsResults(false);
        setSearching(true);
      }}
      style={styles.searchTab}
    >
      <Icon name="MaterialIcons/search" color={siteColors.darkGrey} />
    </Pressable>
  );
  const onOpen = () => {
    device.dismissKeyboard();
    setShowsResults(false);
  };

  return lightContentStatusBarScreen(
    <SafeAreaView edges={['top']} style={styles.frame}>
      <PageFrame>
        <View style={styles.page}>
          {userId && !isSearching ? (
            <TopTabs tabs={tabs} after={searchTab} onOpen={onOpen} />
          ) : (
            (isFound !== undefined || hasFailed) && <TextSearch onCancel={() => setSearching(false)} />
          )}
        </View>
      </PageFrame>
    </SafeAreaView>,
  );
}

function MeList({ userId }: { userId: number }) {
  const stored = useInspectionSearchMeFilterStore();
  const filters = useMemo(() => ({ ...stored, userIds: [userId] }), [stored, userId]);
  return (
    <InspectionFilters filters={filters} onChange={setMyFilters}>
      <ResultList tab={INSPECTION_SEARCH_TAB.ME} filters={filters} />
    </InspectionFilters>
  );
}

function AllList() {
  const filters = useInspectionSearchAllFilterStore();
  return (
    <InspectionFilters filters={filters} onChange={setAllFilters}>
      <ResultList tab={INSPECTION_SEARCH_TAB.ALL} filters={filters} />
    </InspectionFilters>
  );
}

function TextSearch({ onCancel }: { onCancel: () => void }) {
  const filters = useInspectionSearchFilterStore();
  // A new `key` empties the field when Cancel does not close the view.
  const [cancelled, setCancelled] = useState(0);
  return (
    <>
      <SearchList
        key={cancelled}
        autoFocus
        onSearchText={(text) => setTextFilters({ searchText: text.trim() })}
        onCancel={() => {
          setTextFilters(INITIAL_FILTERS);
          setCancelled(cancelled + 1);
          onCancel();
        }}
      />
      <InspectionFilters filters={filters} onChange={setTextFilters}>
        <ResultList tab={INSPECTION_SEARCH_TAB.SEARCH} filters={filters} />
      </InspectionFilters>
    </>
  );
}

const CustomArrow = ({ isDown }: { isDown: boolean }) => (
  <View style={[styles.arrow, isDown && styles.blueArrow]}>
    <Icon
      name={isDown ? 'MaterialIcons/expand-more' : 'MaterialIcons/expand-less'}
      size={20}
      color={isDown ? siteColors.blue500 : siteColors.darkGrey}
    />
  </View>
);

const styles = StyleSheet.create({
  frame: { flex: 1, backgroundColor: siteColors.blue500 },
  page: { flex: 1, backgroundColor: siteColors.white },
  searchTab: { flex: 1, alignSelf: 'stretch', alignItems: 'center', justifyContent: 'center' },
  arrow: { borderRadius: 10, backgroundColor: siteColors.greyNeutral100 },
  blueArrow: { backgroundColor: siteColors.blue100 },
});
