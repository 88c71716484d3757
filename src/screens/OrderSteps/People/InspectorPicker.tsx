import { use, useState } from 'react';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import type { ChosenUser } from '@/orders/drafts/drafts';
import { sortUsers } from '@/people/filterByName';
import { fetchUsersFromLocal } from '@/session/optionLists';
import type { OfficeUser } from '@/session/records';
import { useUsersList } from '@/store/selectors';
import { usePhoneList } from '../usePhoneList';
import { nameOf } from './orderPeople';
import { PeopleSearch } from './PeopleSearch';
import { PersonBox, PersonSheet } from './PersonBox';

/**
 * The inspectors by first name. Offline, or before the office's list is loaded, they come from the phone's database.
 */
export function useInspectors(): OfficeUser[] {
  const loaded = useUsersList();
  const onPhone = usePhoneList<OfficeUser>(
    fetchUsersFromLocal,
    !use(GlobalContext).isOnline || loaded.length === 0,
  );
  return sortUsers((onPhone ?? loaded).filter(({ isInspector }) => isInspector));
}

export function InspectorPicker({
  chosen,
  onChoose,
}: {
  chosen: ChosenUser;
  onChoose: (user: OfficeUser) => void;
}) {
  const inspectors = useInspectors();
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <PersonBox
        heading="Primary inspector"
        name={chosen.id ? nameOf(chosen) : undefined}
        addLabel="Add a inspector"
        onPress={() => setOpen(true)}
      />
      <PersonSheet title="Primary Inspector" isOpen={isOpen} onClose={() => setOpen(false)}>
        <PeopleSearch
          people={inspectors}
          kind="inspectors"
          chosenId={chosen.id}
          onChoose={(user) => {
            onChoose(user);
            setOpen(false);
          }}
        />
      </PersonSheet>
    </>
  );
}
