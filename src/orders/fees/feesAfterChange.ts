import type { OrderFilledData } from '@/orders/drafts/drafts';
import { type ServiceChoice, servicesOfPackage } from '@/orders/drafts/serviceChoice';

const partsOf = ({ selectedPackage, selectedServices = [] }: ServiceChoice) =>
  [selectedPackage, ...servicesOfPackage(selectedPackage), ...selectedServices].flatMap(
    (part) => part?.id || [],
  );

/**
 * The fees of a draft that gets another package or other services. The amounts that the office had suggested are
 * outdated then, and as soon as something is taken off the order, they are no longer charged: without a connection
 * nobody can tell which of them were for that. The user's own amounts stay.
 */
export function feesAfterChange(
  { FEES: { orderFees }, PACKAGES_AND_SERVICES: before }: OrderFilledData,
  after: ServiceChoice,
): Partial<Pick<OrderFilledData, 'FEES'>> {
  if (!orderFees?.some(({ takenFrom }) => takenFrom)) return {};
  const kept = new Set(partsOf(after));
  const isLess = partsOf(before).some((id) => !kept.has(id));
  const left = orderFees.map((fee) => (fee.takenFrom ? { ...fee, selectedAmount: 0 } : fee));
  return { FEES: { orderFees: isLess ? left : orderFees, isOutdated: true } };
}
