import { loadable } from '@/components/display/loadable';

// Each step of an order, for the stacks and for the sheet. None of them is part of the app's start.

export const PropertyAddress = loadable(() => import('./Address/PropertyAddress'), 'PropertyAddress');
export const PropertyInfoStep = loadable(() => import('./Property/PropertyInfoStep'), 'PropertyInfoStep');
export const PropertyInfo = loadable(() => import('./Property/PropertyInfo'), 'PropertyInfo');
export const PropertyAccess = loadable(() => import('./Property/PropertyAccess'), 'PropertyAccess');
export const InspectionType = loadable(() => import('./Types/InspectionType'), 'InspectionType');
export const FoundationType = loadable(() => import('./Types/FoundationType'), 'FoundationType');
export const InspectionInspector = loadable(
  () => import('./People/InspectionInspector'),
  'InspectionInspector',
);
export const ClientInfo = loadable(() => import('./People/peopleSteps'), 'ClientInfo');
export const AgentInfo = loadable(() => import('./People/peopleSteps'), 'AgentInfo');

export const BookingDuration = loadable(() => import('./Time/BookingDuration'), 'BookingDuration');
export const BookInspectionTime = loadable(() => import('./Time/BookInspectionTime'), 'BookInspectionTime');
export const PackagesAndServices = loadable(
  () => import('./Packages/PackagesAndServices'),
  'PackagesAndServices',
);
export const PACCompany = loadable(() => import('./PayAtClose/PACCompany'), 'PACCompany');
export const Fee = loadable(() => import('./Fees/Fee'), 'Fee');
