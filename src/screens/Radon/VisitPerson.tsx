import { useEffect, useState } from 'react';
import { ScrollView } from 'react-native';
import { personOf, type RadonVisit } from '@/calendar/radon/radonDraft';
import { EDIT_RADON_DROP_OFF_SCREEN, EDIT_RADON_PICKUP_SCREEN } from '@/foundation/constants/routeNames';
import { RADON_DROP_OFF, RADON_PICK_UP } from '@/foundation/constants/stepKeys';
import type { ChosenUser } from '@/orders/drafts/drafts';
import { nameOf } from '@/people/personValues';
import { routeAfter } from '@/screens/OrderSteps/orderSteps';
import { PersonRow } from '@/screens/OrderSteps/People/PeopleSearch';
import { PersonBox } from '@/screens/OrderSteps/People/PersonBox';
import { FormSheet } from '@/screens/shared/FormSheet';
import { StepPage } from '@/screens/shared/StepPage';
import { useLoggedInUser, useRadonUserDetails } from '@/store/selectors';
import { Question } from './Question';
import { useRadonStep } from './useRadonStep';

const visits = {
  [RADON_DROP_OFF]: {
    verb: 'dropping off',
    entryOf: (radonDropOffUser?: ChosenUser) => ({ RADON_DROP_OFF_USER: { radonDropOffUser } }),
    step: 'RADON_DROP_OFF_USER',
    nextOfEdit: EDIT_RADON_DROP_OFF_SCREEN,
  },
  [RADON_PICK_UP]: {
    verb: 'picking up',
    entryOf: (radonPickUpUser?: ChosenUser) => ({ RADON_PICK_UP_USER: { radonPickUpUser } }),
    step: 'RADON_PICK_UP_USER',
    nextOfEdit: EDIT_RADON_PICKUP_SCREEN,
  },
} as const;

/** The step that asks who makes a radon visit. */
function VisitPerson({ visit }: { visit: RadonVisit }) {
  const { verb, entryOf, step, nextOfEdit } = visits[visit];
  const { isEdit, order, radon, save, goTo } = useRadonStep();
  const user = useLoggedInUser();
  const people = useRadonUserDetails() ?? [];
  const [isOpen, setOpen] = useState(false);
  const chosen = personOf(radon, visit);

  // biome-ignore lint/correctness/useExhaustiveDependencies: once, when the step opens
  useEffect(() => {
    if (!isEdit && !chosen?.id && user.radon) save(entryOf(user));
  }, []);
  const finish = () => {
    // The person who drops off also picks up, unless another one was chosen.
    if (!isEdit && !personOf(radon, RADON_PICK_UP)?.id) save(visits.RADON_PICK_UP.entryOf(chosen));
    goTo(isEdit ? nextOfEdit : routeAfter(step, order));
  };

  return (
    <StepPage
      title={<Question opening="Who is " verb={verb} />}
      canFinish={visit === RADON_PICK_UP || Boolean(chosen?.id)}
      onFinish={finish}
    >
      <PersonBox
        heading="Person responsible"
        name={chosen?.id ? nameOf(chosen) : undefined}
        addLabel="Add a person"
        onPress={() => setOpen(true)}
      />
      <FormSheet name="Add Person Responsible" isOpen={isOpen} onClose={() => setOpen(false)}>
        <ScrollView>
          {people.map((person) => (
            <PersonRow
              key={person.id}
              name={nameOf(person)}
              isChosen={person.id === chosen?.id}
              onPress={() => {
                save(entryOf(person));
                setOpen(false);
              }}
            />
          ))}
        </ScrollView>
      </FormSheet>
    </StepPage>
  );
}

export const RadonOwnerSelectionForDropoff = () => <VisitPerson visit={RADON_DROP_OFF} />;
export const RadonOwnerSelectionForPickUp = () => <VisitPerson visit={RADON_PICK_UP} />;
