import { loadable } from '@/components/display/loadable';

// The screens of other events, radon visits and ancillary services. None of them is part of the app's start.

const eventSteps = () => import('@/screens/OtherEvent/eventSteps');
export const EventDescription = loadable(eventSteps, 'EventDescription');
export const EventSchedule = loadable(eventSteps, 'EventSchedule');
export const Recurrence = loadable(eventSteps, 'Recurrence');
export const RecurrenceEndDate = loadable(eventSteps, 'RecurrenceEndDate');
export const EventSummary = loadable(() => import('@/screens/OtherEvent/EventSummary'), 'EventSummary');
export const EventConfirmation = loadable(
  () => import('@/screens/OtherEvent/EventConfirmation'),
  'EventConfirmation',
);

const visitPerson = () => import('@/screens/Radon/VisitPerson');
const visitTime = () => import('@/screens/Radon/VisitTime');
export const DropOffPerson = loadable(visitPerson, 'RadonOwnerSelectionForDropoff');
export const PickUpPerson = loadable(visitPerson, 'RadonOwnerSelectionForPickUp');
export const RadonDropOff = loadable(visitTime, 'RadonDropOff');
export const RadonPickUp = loadable(visitTime, 'RadonPickUp');
export const RadonOtherInfo = loadable(() => import('@/screens/Radon/RadonOtherInfo'), 'RadonOtherInfo');

const ancillarySteps = () => import('@/screens/Ancillary/ancillarySteps');
export const AncillaryServiceType = loadable(ancillarySteps, 'AncillaryServiceType');
export const AncillaryInspector = loadable(ancillarySteps, 'AncillaryInspector');
export const AncillaryBookTime = loadable(ancillarySteps, 'AncillaryBookTime');
export const AncillaryFee = loadable(() => import('@/screens/Ancillary/AncillaryFee'), 'AncillaryFee');
export const AttachToOrder = loadable(
  () => import('@/screens/Ancillary/Attach/AttachToOrder'),
  'AttachToOrder',
);
export const AncillarySumary = loadable(
  () => import('@/screens/Ancillary/Summary/AncillarySumary'),
  'AncillarySumary',
);
export const AncillaryConfirmation = loadable(
  () => import('@/screens/Ancillary/AncillaryServicesConfirmation'),
  'AncillaryServicesConfirmation',
);
