import { useRef, useState } from 'react';
import { loadable } from '@/components/display/loadable';
import type { SheetHandle } from '@/components/overlays/BottomSheetRBSheet';
import { heldOrder } from '@/store/orders/heldOrder';
import { useAppSelector } from '@/store/selectors';
import { AddPropertyPhotoOptions } from '../InspectionDetails/Property/AddPropertyPhotoOptions';
import { MenuSheet } from './MenuSheet';
import { type MenuFlags, screenKind, visibleItems } from './menuItems';
import { ReassignSheet } from './ReassignSheet';
import { useMenuActions } from './useMenuActions';

const AddPaymentOptions = loadable(() => import('../Payment/AddPaymentOptions'), 'AddPaymentOptions', {
  isSheet: true,
});

interface AppointmentMenuProps extends MenuFlags {
  isOpen: boolean;
  onClose: () => void;
  /** UUID of the order, or of the event on event screens. */
  orderId: string;
  /** The integer id of the same. */
  id: number;
  screenName: string;
}

/** The menu of what can be done with an appointment, and the sheets that it opens. */
export function AppointmentMenu({
  isOpen,
  onClose,
  orderId,
  id,
  screenName,
  isScheduled,
  ...rights
}: AppointmentMenuProps) {
  const order = useAppSelector((state) => heldOrder(state, screenName, orderId));
  const [isPhotoOpen, setPhotoOpen] = useState(false);
  // The order for which the payment sheet was last opened. The sheet stays mounted: it keeps its inputs.
  const [payment, setPayment] = useState<{ orderUUID?: string; isOpen: boolean }>();
  const closePayment = () => setPayment((old) => old && { ...old, isOpen: false });
  const reassign = useRef<SheetHandle>(null);
  const { choose, handleAgentSelect, tellPayment } = useMenuActions({
    kind: screenKind(screenName),
    uuid: orderId,
    intId: id,
    order,
    openPhoto: () => setPhotoOpen(true),
    openPayment: () => setPayment({ orderUUID: order?.id, isOpen: true }),
    openReassign: () => reassign.current?.open(),
  });
  // an order may have got its time, or lost it, since its screen was opened
  const isNowScheduled = order?.id === orderId ? Boolean(order.scheduledDate) : isScheduled;

  return (
    <>
      <MenuSheet
        isOpen={isOpen}
        items={visibleItems(screenName, { ...rights, isScheduled: isNowScheduled }, order)}
        onClose={onClose}
        onChoose={(action) => {
          onClose();
          choose(action);
        }}
      />
      {order && (
        <AddPropertyPhotoOptions order={order} isOpen={isPhotoOpen} onClose={() => setPhotoOpen(false)} />
      )}
      {order && payment?.orderUUID === order.id && (
        <AddPaymentOptions
          key={order.id}
          order={order}
          isOpen={payment.isOpen}
          onClose={closePayment}
          onAddPayment={(message, isInView) => {
            closePayment();
            tellPayment(message, isInView);
          }}
        />
      )}
      <ReassignSheet
        sheet={reassign}
        order={order}
        onChoose={(inspector) => {
          reassign.current?.close();
          handleAgentSelect(inspector);
        }}
      />
    </>
  );
}
