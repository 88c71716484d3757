import type { ComponentType } from 'react';
import * as keys from '@/foundation/constants/stepKeys';
import * as steps from './stepScreens';
import type { OrderStepProps } from './useOrderStep';

interface OrderStep {
  component: ComponentType<OrderStepProps>;
  /** A changed duration asks for a new time, and every change may change the price. */
  next?: OrderStepKey;
}

export type OrderStepKey =
  | typeof keys.PROPERTY_ADDRESS
  | typeof keys.PROPERTY_INFO
  | typeof keys.PROPERTY_FIGURES
  | typeof keys.PROPERTY_ACCESS
  | typeof keys.FOUNDATION_TYPE
  | typeof keys.INSPECTION_TYPE
  | typeof keys.CUSTOMER_INFO
  | typeof keys.AGENT_INFO
  | typeof keys.PACKAGES_AND_SERVICES
  | typeof keys.APPOINTMENT_DATE_TIME
  | typeof keys.BOOK_INSPECTION_TIME
  | typeof keys.PAC_COMPANY
  | typeof keys.FEES;

/** The steps of an order that can be edited in a sheet. */
const orderSteps: Record<OrderStepKey, OrderStep> = {
  [keys.PROPERTY_ADDRESS]: { component: steps.PropertyAddress, next: keys.FEES },
  [keys.PROPERTY_INFO]: { component: steps.PropertyInfo, next: keys.FEES },
  [keys.PROPERTY_FIGURES]: { component: steps.PropertyInfoStep, next: keys.FEES },
  [keys.PROPERTY_ACCESS]: { component: steps.PropertyAccess, next: keys.FEES },
  [keys.FOUNDATION_TYPE]: { component: steps.FoundationType, next: keys.FEES },
  [keys.INSPECTION_TYPE]: { component: steps.InspectionType, next: keys.FEES },
  [keys.CUSTOMER_INFO]: { component: steps.ClientInfo, next: keys.FEES },
  [keys.AGENT_INFO]: { component: steps.AgentInfo, next: keys.FEES },
  [keys.PACKAGES_AND_SERVICES]: { component: steps.PackagesAndServices, next: keys.FEES },
  [keys.APPOINTMENT_DATE_TIME]: { component: steps.BookingDuration, next: keys.BOOK_INSPECTION_TIME },
  [keys.BOOK_INSPECTION_TIME]: { component: steps.BookInspectionTime, next: keys.FEES },
  [keys.PAC_COMPANY]: { component: steps.PACCompany, next: keys.FEES },
  [keys.FEES]: { component: steps.Fee },
};

export const componentOf = (step: OrderStepKey) => orderSteps[step].component;

/** The step that follows; none at the end of the chain. */
export function stepAfter(step: OrderStepKey, hidesFees: boolean): OrderStepKey | undefined {
  const { next } = orderSteps[step];
  return hidesFees && next === keys.FEES ? undefined : next;
}
