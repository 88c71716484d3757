import { useRef, useState } from 'react';
import { SmallButton } from '@/components/buttons/SmallButton';
import { loadable } from '@/components/display/loadable';
import { Icon } from '@/components/icons/Icon';
import type { SheetHandle } from '@/components/overlays/BottomSheetRBSheet';
import { heldOrder } from '@/store/orders/heldOrder';
import { useAppSelector } from '@/store/selectors';
import { siteColors } from '@/styles/appColors';
import { AddPropertyPhotoOptions } from '../InspectionDetails/Property/AddPropertyPhotoOptions';
import { MenuSheet } from './MenuSheet';
import { type MenuFlags, screenKind, visibleItems } from './menuItems';
import { ReassignSheet } from './ReassignSheet';
import { useMenuActions } from './useMenuActions';

const AddPaymentOptions = loadable(() => import('../Payment/AddPaymentOptions'), 'AddPaymentOptions', {
  isQuiet: true,
});

interface DotsThreeVerticalProps extends MenuFlags {
  /** UUID of the order, or of the event on event screens. */
  orderId: string;
  /** The integer id of the same. */
  id: number;
  screenName: string;
}

/** The three dots in the header of an appointment, with the menu of what can be done with it. */
export function DotsThreeVertical({
  orderId,
  id,
  screenName,
  isScheduled,
  ...rights
}: DotsThreeVerticalProps) {
  const order = useAppSelector((state) => heldOrder(state, screenName, orderId));
  const [isOpen, setOpen] = useState(false);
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
      <SmallButton
        aria-label="More actions"
        onPress={() => setOpen(true)}
        style={({ pressed }) => pressed && { opacity: 0.5 }}
      >
        <Icon name="Entypo/dots-three-vertical" size={24} color={siteColors.white} />
      </SmallButton>
      <MenuSheet
        isOpen={isOpen}
        items={visibleItems(screenName, { ...rights, isScheduled: isNowScheduled }, order)}
        onClose={() => setOpen(false)}
        onChoose={(action) => {
          setOpen(false);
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
