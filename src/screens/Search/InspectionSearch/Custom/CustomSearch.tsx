import { useEffect } from 'react';
import { LoadFailed } from '@/components/display/LoadFailed';
import { useFetched } from '@/components/hooks/useFetched';
import { INSPECTION_SEARCH_TAB } from '@/foundation/constants/appConstants';
import { toggled } from '@/foundation/lists';
import { fetchInspectorList, type Inspector } from '@/orders/search/inspectors';
import { useInspectionSearchCustomFilterStore } from '../filterStores';
import { ListNote, ResultList } from '../ResultList';
import { CustomListPicker } from './CustomListPicker';
import { InspectorChips } from './InspectorChips';
import { useCustomLists } from './useCustomLists';

interface CustomSearchProps {
  userId: number;
  /** If false, the picker shows. */
  showsResults: boolean;
  onApply: () => void;
  /** Called with the name of the current list. */
  onCustomTabUpdate: (name: string) => void;
}

const { setState: setFilters } = useInspectionSearchCustomFilterStore;

/** The appointments of the inspectors that the user picks, and the lists of inspectors that the user has saved. */
export function CustomSearch({ userId, showsResults, onApply, onCustomTabUpdate }: CustomSearchProps) {
  const { answer: users, hasFailed, retry } = useFetched(fetchInspectorList, userId);
  const customLists = useCustomLists(userId);
  const { current, selection } = customLists.choice;
  useEffect(() => onCustomTabUpdate(current.customListName), [onCustomTabUpdate, current.customListName]);

  if (hasFailed) return <LoadFailed onRetry={retry} />;
  if (!users) return null;
  if (showsResults) return <CustomResults users={users} />;
  const apply = () => {
    setFilters({ userIds: selection, allUserIds: selection });
    onApply();
  };
  return <CustomListPicker users={users} customLists={customLists} onApply={apply} />;
}

function CustomResults({ users }: { users: readonly Inspector[] }) {
  const filters = useInspectionSearchCustomFilterStore();
  const { userIds, allUserIds } = filters;
  // A request without users would bring everybody's appointments.
  const isAllOff = allUserIds.length > 0 && userIds.length === 0;
  return (
    <>
      <InspectorChips
        users={users.filter(({ intId }) => allUserIds.includes(intId))}
        lookOf={(id) => (userIds.includes(id) ? 'solid' : 'off')}
        action="switch"
        onPress={(id) => setFilters({ userIds: toggled(userIds, id) })}
      />
      {isAllOff ? (
        <ListNote text="No inspections" />
      ) : (
        <ResultList tab={INSPECTION_SEARCH_TAB.CUSTOM} filters={filters} />
      )}
    </>
  );
}
