import type { ComponentType } from 'react';
import { loadable } from '@/components/display/loadable';
import type { OrderStepKey } from './orderSteps';
import type { OrderStepProps } from './useOrderStep';

const peopleSteps = () => import('./People/peopleSteps');

/** Each step of an order, for the stacks and for the sheet. None of them is part of the app's start. */
export const stepScreens: Record<OrderStepKey, ComponentType<OrderStepProps>> = {
  PROPERTY_INFO: loadable(() => import('./Property/PropertyInfo'), 'PropertyInfo'),
  PROPERTY_ADDRESS: loadable(() => import('./Address/PropertyAddress'), 'PropertyAddress'),
  PROPERTY_FIGURES: loadable(() => import('./Property/PropertyInfoStep'), 'PropertyInfoStep'),
  PROPERTY_ACCESS: loadable(() => import('./Property/PropertyAccess'), 'PropertyAccess'),
  INSPECTION_INSPECTOR: loadable(() => import('./People/InspectionInspector'), 'InspectionInspector'),
  INSPECTION_TYPE: loadable(() => import('./Types/InspectionType'), 'InspectionType'),
  FOUNDATION_TYPE: loadable(() => import('./Types/FoundationType'), 'FoundationType'),
  TYPE_OF_APPOINTMENT: loadable(() => import('./Types/AppointmentType'), 'AppointmentType'),
  CUSTOMER_INFO: loadable(peopleSteps, 'ClientInfo'),
  CLIENT_FORM: loadable(peopleSteps, 'CustomerInfo'),
  AGENT_INFO: loadable(peopleSteps, 'AgentInfo'),

  APPOINTMENT_DATE_TIME: loadable(() => import('./Time/BookingDuration'), 'BookingDuration'),
  BOOK_INSPECTION_TIME: loadable(() => import('./Time/BookInspectionTime'), 'BookInspectionTime'),
  PACKAGES_AND_SERVICES: loadable(() => import('./Packages/PackagesAndServices'), 'PackagesAndServices'),
  PAC_COMPANY: loadable(() => import('./PayAtClose/PACCompany'), 'PACCompany'),
  FEES: loadable(() => import('./Fees/Fee'), 'Fee'),
};
