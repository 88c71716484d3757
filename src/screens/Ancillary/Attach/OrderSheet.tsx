import { Children, type ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { CrossButton } from '@/components/buttons/CrossButton';
import { FooterButton } from '@/components/buttons/FooterButton';
import { BlankComponent } from '@/components/display/BlankComponent';
import { Collapsible } from '@/components/display/Collapsible';
import { useCurrencyLabel } from '@/components/hooks/useCurrencyLabel';
import { useNow } from '@/components/hooks/useNow';
import { Icon } from '@/components/icons/Icon';
import { RisingSheet } from '@/components/overlays/RisingSheet';
import { QavText } from '@/components/text/QavText';
import { BODY_SEMI_BOLD } from '@/foundation/constants/componentTypes';
import { PAC_ENABLE_PAY_AT_CLOSE } from '@/foundation/constants/settingKeys';
import { FeesPanel } from '@/screens/InspectionDetails/FeesPanel';
import { OrderSummary } from '@/screens/InspectionDetails/OrderSummary';
import { PropertyDetails } from '@/screens/InspectionDetails/Property/PropertyDetails';
import { useShownOrder } from '@/screens/InspectionDetails/useShownOrder';
import { useOfficeSettings, usePacDetail } from '@/store/selectors';
import { useDenyFeeVisibility } from '@/store/session/useDenyFeeVisibility';
import { siteColors } from '@/styles/appColors';
import { ClientAndAgentDetails, InspectionDetailsCard, Notes, PacDetails } from './orderCards';
import type { useOrderSheet } from './useAttachToOrder';

type OrderSheetProps = ReturnType<typeof useOrderSheet>;

/** An order to look over before a service is attached to it. */
export const OrderSheet = ({ isOpen, orderUUID, close, attach }: OrderSheetProps) => (
  <RisingSheet aria-label="Order" isOpen={isOpen} onClose={close} share={0.85} containerStyle={styles.sheet}>
    <View style={styles.head}>
      <CrossButton onPress={close} />
    </View>
    {orderUUID ? <Order key={orderUUID} {...{ orderUUID, close, attach }} /> : isOpen && <BlankComponent />}
  </RisingSheet>
);

function Order({
  orderUUID,
  close,
  attach,
}: Pick<OrderSheetProps, 'close' | 'attach'> & { orderUUID: string }) {
  const shown = useShownOrder(orderUUID);
  const pac = usePacDetail();
  const currencyLabel = useCurrencyLabel();
  const denied = useDenyFeeVisibility();
  const offersPac = useOfficeSettings().some(
    ({ key, value }) => key === PAC_ENABLE_PAY_AT_CLOSE && value === 'yes',
  );
  const now = useNow();
  if (!shown) return <BlankComponent />;
  const { order, controls } = shown;
  return (
    <>
      <ScrollView contentContainerStyle={styles.content}>
        {!order.scheduledDate && now.isBefore(order.date ?? now) && (
          <View style={styles.banner}>
            <Icon name="MaterialCommunityIcons/calendar-check" color={siteColors.blue500} />
            <QavText type={BODY_SEMI_BOLD}>Want to schedule this order?</QavText>
          </View>
        )}
        <Divided>
          <OrderSummary inspectionDetail={order} />
          <Collapsible title="Inspection Details">
            <InspectionDetailsCard order={order} />
          </Collapsible>
          {offersPac && order.isPacServiceSelected && pac?.id === order.id && <PacDetails pacDetail={pac} />}
          {denied !== undefined && denied !== 1 && (
            <FeesPanel inspectionDetail={order} countryCurrencyLabel={currencyLabel} />
          )}
          <PropertyDetails inspectionDetail={order} controls={controls} />
          <Notes notes={order.notes} />
          <Collapsible title="Client & Agent Details">
            <ClientAndAgentDetails order={order} onView={close} />
          </Collapsible>
        </Divided>
      </ScrollView>
      <FooterButton label="Attach to Order" action={() => void attach(order)} />
    </>
  );
}

const Divided = ({ children }: { children: ReactNode }) =>
  Children.map(children, (block) => block && <View style={styles.block}>{block}</View>);

const styles = StyleSheet.create({
  sheet: { paddingHorizontal: 0, overflow: 'hidden' },
  head: { alignItems: 'flex-end', paddingHorizontal: 16, paddingBottom: 8 },
  content: { paddingBottom: 40 },
  banner: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 16,
    backgroundColor: siteColors.veryLightBlue,
  },
  block: { borderBottomWidth: 1, borderBottomColor: siteColors.borderGreyE9 },
});
