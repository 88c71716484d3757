import { useState } from 'react';
import type { ChosenUser } from '@/orders/drafts/drafts';
import { nameOf } from '@/people/personValues';
import type { OfficeUser } from '@/session/records';
import { FormSheet } from '../../shared/FormSheet';
import { PeopleSearch } from './PeopleSearch';
import { PersonBox } from './PersonBox';
import { useInspectors } from './useInspectors';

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
      <FormSheet name="Primary Inspector" isOpen={isOpen} onClose={() => setOpen(false)}>
        <PeopleSearch
          people={inspectors}
          kind="inspectors"
          chosenId={chosen.id}
          onChoose={(user) => {
            onChoose(user);
            setOpen(false);
          }}
        />
      </FormSheet>
    </>
  );
}
