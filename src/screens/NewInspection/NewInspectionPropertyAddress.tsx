import { use, useEffect, useState } from 'react';
import { TextLink } from '@/components/buttons/TextLink';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import { PROPERTY_ADDRESS } from '@/foundation/constants/stepKeys';
import { AddressSearch } from '@/screens/OrderSteps/Address/AddressSearch';
import { PropertyAddressManual } from '@/screens/OrderSteps/Address/PropertyAddressManual';
import { useOrderAddress } from '@/screens/OrderSteps/Address/useOrderAddress';
import { NOTHING } from '@/screens/OrderSteps/Property/PropertyInfoSecondaryView';
import { type OrderStepProps, useOrderStep } from '@/screens/OrderSteps/useOrderStep';
import { StepPage } from '@/screens/shared/StepPage';

/** The address of the property: searched for, or typed. Every change is written at once. */
export function NewInspectionPropertyAddress(props: OrderStepProps) {
  const { isOnline } = use(GlobalContext);
  const { isEdit, order, save, goOn } = useOrderStep(PROPERTY_ADDRESS, props);
  const stored = order.PROPERTY_ADDRESS;
  const form = useOrderAddress(stored, save);
  const [isManual, setManual] = useState(!isOnline || Boolean(stored.address1));
  useEffect(() => {
    if (!isOnline) setManual(true);
  }, [isOnline]);

  if (!isManual)
    return (
      <StepPage title="Search Address">
        <AddressSearch
          heading="Suggested addresses"
          onChoose={(found) => {
            form.takeFound(found);
            goOn();
          }}
        />
        <TextLink text="Add address manually" onPress={() => setManual(true)} />
      </StepPage>
    );
  return (
    <StepPage
      title="Property Address"
      isEdit={isEdit}
      canFinish={isEdit || form.isComplete}
      // Brings the button that validates the address above the keyboard.
      showsEnd={form.isComplete}
      onFinish={() => {
        // The form shows the company's own state at first, but the draft holds it only once `change` has written it.
        if (!isEdit && !stored.state?.value) form.change({});
        goOn();
      }}
    >
      <TextLink text="Search Address" onPress={() => setManual(false)} />
      <PropertyAddressManual {...form} placeholder={NOTHING} />
    </StepPage>
  );
}
