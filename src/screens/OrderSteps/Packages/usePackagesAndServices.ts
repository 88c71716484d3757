import { useState } from 'react';
import { INSPECTION_ONLY } from '@/foundation/constants/appConstants';
import { EDIT_PAC_COMPANY } from '@/foundation/constants/routeNames';
import { PACKAGES_AND_SERVICES, TYPE_OF_APPOINTMENT } from '@/foundation/constants/stepKeys';
import { removeSetItem, setObjectData } from '@/foundation/storage/keyValueStorage';
import { IS_PAC_SERVICE_ADDED } from '@/foundation/storage/storageKeys';
import {
  isEligibleForPac,
  isPacService,
  type PackageOption,
  packagesShown,
  pacRulesOf,
  type ServiceChoice,
  type ServiceOption,
  servicesOfPackage,
  servicesShown,
} from '@/orders/drafts/serviceChoice';
import { feesAfterChange } from '@/orders/fees/feesAfterChange';
import { notices } from '@/platform/notices';
import { createOrder } from '@/store/orders/drafts/draftSlices';
import { useAppDispatch, useAppSelector, useOfficeSettings } from '@/store/selectors';
import { type OrderStepProps, useOrderStep } from '../useOrderStep';

/**
 * The package and the services of an order. Every change is saved at once; with `defersPackage` the package
 * is saved only with the next service, or by `finish`.
 */
export function usePackagesAndServices(props: OrderStepProps, { defersPackage = false } = {}) {
  const dispatch = useAppDispatch();
  const lists = useAppSelector((state) => state.listValues.listValues);
  const rules = pacRulesOf(useOfficeSettings());
  const { isEdit, isInSheet, order, saveSteps, goOn, leave } = useOrderStep(PACKAGES_AND_SERVICES, props);
  const [tapped, setTapped] = useState<{ selectedPackage: PackageOption | null }>();
  const { selectedPackage, selectedServices = [] } = { ...order.PACKAGES_AND_SERVICES, ...tapped };
  const [isPacAdded, setPacAdded] = useState(false);
  const isPacLocked = Boolean(order.PAC_ORDER?.isSigned || order.PAC_ORDER?.hasPayments);
  const holds = (services: ServiceOption[], service: ServiceOption) =>
    services.some(({ id }) => id === service.id);

  const save = (choice: ServiceChoice) =>
    saveSteps({ PACKAGES_AND_SERVICES: choice, ...feesAfterChange(order, choice) });
  const setService = (service: ServiceOption, isWanted: boolean) => {
    const others = selectedServices.filter(({ id }) => id !== service.id);
    save({ selectedPackage, selectedServices: isWanted ? [...others, service] : others });
    if (isPacService(service)) setPacAdded(isWanted);
  };

  return {
    isEdit,
    isPacAdded,
    selectedPackage,
    packages: packagesShown(lists.OPTION_LIST_PACKAGES as PackageOption[], selectedPackage),
    services: servicesShown(lists.OPTION_LIST_SERVICES as ServiceOption[], rules).map((service) => ({
      service,
      isSelected: holds(selectedServices, service),
      isIncluded: holds(servicesOfPackage(selectedPackage), service),
      isLocked: isPacLocked && isPacService(service),
    })),
    choosePackage: (chosen: PackageOption | null) =>
      defersPackage
        ? setTapped({ selectedPackage: chosen })
        : save({ selectedPackage: chosen, selectedServices }),
    toggleService(service: ServiceOption) {
      const isWanted = !holds(selectedServices, service);
      if (!isWanted || !rules.isEnabled || !isPacService(service) || isEligibleForPac(order, rules))
        return setService(service, isWanted);
      notices.alert('Pay at close', 'This inspection is not eligible for Pay at Close. Continue anyway?', [
        { text: 'Continue', onPress: () => setService(service, true) },
        { text: 'Cancel', style: 'destructive' },
      ]);
    },
    finish() {
      if (tapped) save({ selectedPackage, selectedServices });
      // read by `useResendReminder`
      if (isPacAdded) setObjectData(IS_PAC_SERVICE_ADDED, true);
      else void removeSetItem(IS_PAC_SERVICE_ADDED);
      // Pay at close needs a title company.
      if (isEdit && isPacAdded) return leave(EDIT_PAC_COMPANY);
      if (!isEdit && !isInSheet)
        dispatch(createOrder({ orderStep: TYPE_OF_APPOINTMENT, data: { type: INSPECTION_ONLY.id } }));
      goOn();
    },
  };
}

export type ServiceRow = ReturnType<typeof usePackagesAndServices>['services'][number];
