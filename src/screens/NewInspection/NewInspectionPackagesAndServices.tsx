import { ChoiceRow } from '@/screens/OrderSteps/ChoiceRow';
import { usePackagesAndServices } from '@/screens/OrderSteps/Packages/usePackagesAndServices';
import type { OrderStepProps } from '@/screens/OrderSteps/useOrderStep';
import { StepPage } from '@/screens/shared/StepPage';
import { Group } from './Group';

/** At most one package and any number of services. */
export function NewInspectionPackagesAndServices(props: OrderStepProps) {
  const { selectedPackage, packages, services, choosePackage, toggleService, finish } =
    usePackagesAndServices(props, { defersPackage: true });
  return (
    <StepPage title="Packages & Services" label="Done" onFinish={finish}>
      <Group title="Packages">
        {packages.map((item) => {
          const isChosen = item.id === selectedPackage?.id;
          return (
            <ChoiceRow
              key={item.id}
              title={item.name}
              isChosen={isChosen}
              onPress={() => choosePackage(isChosen ? null : item)}
            />
          );
        })}
      </Group>
      <Group title="Services">
        {services.map(({ service, isSelected, isIncluded, isLocked }) => (
          <ChoiceRow
            key={service.id}
            role="checkbox"
            title={service.name}
            isChosen={isSelected || isIncluded}
            disabled={isLocked}
            onPress={() => toggleService(service)}
          />
        ))}
      </Group>
    </StepPage>
  );
}
