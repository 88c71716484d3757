import { use, useRef } from 'react';
import type { Insets, StyleProp, ViewStyle } from 'react-native';
import { SmallButton } from '@/components/buttons/SmallButton';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import { Icon } from '@/components/icons/Icon';
import type { SheetHandle } from '@/components/overlays/BottomSheetRBSheet';
import type { ShownOrder } from '@/orders/requests/officeOrderId';
import { siteColors } from '@/styles/appColors';
import { TimeClockSheet } from './TimeClockSheet';
import { useTimeClock } from './useTimeClock';

interface OrderTimeClockProps {
  order: ShownOrder;
  /** `hitSlop` and `style` are passed to the button. */
  hitSlop?: Insets;
  style?: StyleProp<ViewStyle>;
}

/** A button that opens the user's time on an order. The office keeps it, so there is none without a connection. */
export const OrderTimeClock = (props: OrderTimeClockProps) =>
  use(GlobalContext).isOnline ? <OnlineTimeClock key={props.order.id} {...props} /> : null;

function OnlineTimeClock({ order, ...button }: OrderTimeClockProps) {
  const sheet = useRef<SheetHandle>(null);
  const clock = useTimeClock(order);
  return (
    <>
      <SmallButton {...button} aria-label="Time Tracker" onPress={() => sheet.current?.open()}>
        <Icon name="MaterialIcons/access-time" color={siteColors.blue500} />
      </SmallButton>
      <TimeClockSheet sheet={sheet} clock={clock} />
    </>
  );
}
