import { useIsFocused, useNavigation } from '@react-navigation/native';
import { use, useEffect, useRef, useState } from 'react';
import { ScrollView, type ScrollViewInstance, StyleSheet, View } from 'react-native';
import { FooterButton } from '@/components/buttons/FooterButton';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import { QavText } from '@/components/text/QavText';
import { SpokenText } from '@/components/text/SpokenText';
import { ORDER_DETAILS_CARD_KEY, TITLE } from '@/foundation/constants/componentTypes';
import { APPOINTMENT_DATE_TIME, CUSTOMER_INFO, FEES } from '@/foundation/constants/stepKeys';
import { moveTo, type Navigation } from '@/navigation/moves';
import { hasRadonVisits } from '@/orders/drafts/appointmentType';
import { notices } from '@/platform/notices';
import { useResendReminder } from '@/screens/Ancillary/Summary/useResendReminder';
import { useFreshFees } from '@/screens/OrderSteps/Fees/useFreshFees';
import { OrderStepSheet } from '@/screens/OrderSteps/OrderStepSheet';
import { type OrderStepKey, routeAfter } from '@/screens/OrderSteps/orderSteps';
import { useSheetInput } from '@/screens/shared/sheetInput';
import { stepStyles } from '@/screens/shared/stepStyles';
import * as selectors from '@/store/selectors';
import { useDenyFeeVisibility } from '@/store/session/useDenyFeeVisibility';
import { Box, FeeBox } from './summaryBoxes';
import { summarySections } from './summarySections';
import { useOrderSubmit } from './useOrderSubmit';

function useDrafts() {
  const created = { order: selectors.useCreateOrder(), radon: selectors.useCreateRadon() };
  const edited = { order: selectors.useEditOrder(), radon: selectors.useEditRadon() };
  const isEdit = edited.order.EDIT_SETTINGS?.isEdit === true;
  return { isEdit, ...(isEdit ? edited : created) };
}

/** The whole order before it is booked or saved. Each box opens its step in a sheet. */
export function AppointmentDetail() {
  const navigation = useNavigation<Navigation>();
  const isInView = useIsFocused();
  const { globalDateFormat: dateFormat, globalTimeFormat: timeFormat } = use(GlobalContext);
  const { isEdit, order, radon } = useDrafts();
  const denied = useDenyFeeVisibility();
  const agents = selectors.useAgentsList() ?? [];
  const equipment = selectors.useEquipmentList() ?? [];
  const page = useRef<ScrollViewInstance>(null);
  const { error, submitHandler, submitEditHandler } = useOrderSubmit(order);
  const { hasSignature = false, isCurrentScreenRecordUpdated: isChanged } = order.EDIT_SETTINGS ?? {};
  // The crosses of the steps lead back here, and keep what is in the draft.
  useSheetInput(isEdit && isChanged === true && isInView);
  useResendReminder(isEdit && hasSignature);
  useEffect(() => {
    if (error) page.current?.scrollTo({ y: 0, animated: false });
  }, [error]);

  const [sheet, setSheet] = useState<{ isOpen: boolean; step?: OrderStepKey }>({ isOpen: false });
  const onBoxClick = (step: OrderStepKey) => {
    // Radon visits depend on the inspection's time: another time leads through their steps again.
    const changesVisits = step === APPOINTMENT_DATE_TIME && hasRadonVisits(order);
    const route = changesVisits && routeAfter('TYPE_OF_APPOINTMENT', order);
    if (route) moveTo(navigation, route);
    else setSheet({ isOpen: true, step });
  };
  const closeSheet = () => setSheet({ ...sheet, isOpen: false });
  const mayClose = (step: OrderStepKey) => {
    const lacksClient = step === CUSTOMER_INFO && !order.CUSTOMER_INFO.first;
    if (lacksClient) notices.alert('Please select client', '', [{ text: 'OK' }]);
    return !lacksClient;
  };

  const sections = summarySections({ order, radon, agents, equipment, dateFormat, timeFormat });
  const areFeesLoading = useFreshFees(sheet.isOpen);
  const showsFees = !isEdit || (denied !== undefined && denied !== 1);
  return (
    <View style={stepStyles.page}>
      <ScrollView ref={page} keyboardShouldPersistTaps="handled" contentContainerStyle={stepStyles.content}>
        {error ? (
          <SpokenText type={ORDER_DETAILS_CARD_KEY} style={stepStyles.error}>
            {error}
          </SpokenText>
        ) : null}
        <QavText role="heading" type={TITLE}>
          Order Summary
        </QavText>
        {sections.map(({ heading, boxes }, section) => (
          <View key={heading} style={stepStyles.cards}>
            <QavText role="heading" type={ORDER_DETAILS_CARD_KEY} style={styles.heading}>
              {heading}
            </QavText>
            {boxes.map((box, index) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: two notes may bear the same title
              <Box key={index} {...box} onPress={onBoxClick} />
            ))}
            {showsFees && section === sections.length - 1 && (
              <FeeBox fees={order.FEES.orderFees ?? []} onPress={() => onBoxClick(FEES)} />
            )}
          </View>
        ))}
      </ScrollView>
      <FooterButton
        label={isEdit ? 'SAVE UPDATES' : 'BOOK INSPECTION'}
        disabled={areFeesLoading || (isEdit && !isChanged)}
        action={() => void (isEdit ? submitEditHandler() : submitHandler())}
      />
      <OrderStepSheet {...sheet} keepsDraft mayClose={mayClose} onClose={closeSheet} onDone={closeSheet} />
    </View>
  );
}

const styles = StyleSheet.create({
  heading: { textTransform: 'uppercase' },
});
