import { use, useRef } from 'react';
import { Pressable, type StyleProp, type ViewStyle } from 'react-native';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import { Icon } from '@/components/icons/Icon';
import type { SheetHandle } from '@/components/overlays/BottomSheetRBSheet';
import { DEFAULT_ICON_HIT_SLOP } from '@/foundation/constants/appConstants';
import type { ShownOrder } from '@/orders/requests/officeOrderId';
import { siteColors } from '@/styles/appColors';
import { TimeClockSheet } from './TimeClockSheet';
import { useTimeClock } from './useTimeClock';

interface OrderTimeClockProps {
  order: ShownOrder;
  /** Of the button. */
  style?: StyleProp<ViewStyle>;
}

/** A button that opens the user's time on an order. The office keeps it, so there is none without a connection. */
export const OrderTimeClock = (props: OrderTimeClockProps) =>
  use(GlobalContext).isOnline ? <OnlineTimeClock key={props.order.id} {...props} /> : null;

function OnlineTimeClock({ order, style }: OrderTimeClockProps) {
  const sheet = useRef<SheetHandle>(null);
  const clock = useTimeClock(order);
  return (
    <>
      <Pressable
        role="button"
        aria-label="Time Tracker"
        hitSlop={DEFAULT_ICON_HIT_SLOP}
        onPress={() => sheet.current?.open()}
        style={style}
      >
        <Icon name="MaterialIcons/access-time" color={siteColors.blue500} />
      </Pressable>
      <TimeClockSheet sheet={sheet} clock={clock} />
    </>
  );
}
