import { useNavigation } from '@react-navigation/native';
import { type ComponentRef, useEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { MessageSuccessFail } from '@/components/display/MessageSuccessFail';
import { Spinner } from '@/components/display/Spinner';
import { Snackbar, useSnackbar } from '@/components/overlays/Snackbar';
import { REPORT_WRITER_ACCESS } from '@/foundation/constants/settingKeys';
import { useStackParams } from '@/navigation/stackParams';
import type { InspectionNote } from '@/orders/details/inspectionDetail';
import { sendPaymentLink, textToClient } from '@/orders/requests/clientLinks';
import { useOfficeSettings } from '@/store/selectors';
import { siteColors } from '@/styles/appColors';
import { OrderStepSheet } from '../OrderSteps/OrderStepSheet';
import { SendLinkSheet } from '../SendLink/SendLinkSheet';
import { SyncingDialog } from '../WriteReport/SyncingDialog';
import { useWriteReport } from '../WriteReport/useWriteReport';
import { BottomButton } from './BottomButton';
import { AddNoteOptions } from './Notes/AddNoteOptions';
import { EditNoteOptions } from './Notes/EditNoteOptions';
import { type OpenedSheet, OrderSections } from './OrderSections';
import { OutcomeBanner } from './Outcome/OutcomeBanner';
import { PaymentMessageSuccessFail } from './Outcome/PaymentMessageSuccessFail';
import { useOutcomes } from './Outcome/useOutcomes';
import { AddPropertyPhotoOptions } from './Property/AddPropertyPhotoOptions';
import { UserActionMenu, type UserType } from './UserActionMenu';
import { useOrderActions } from './useOrderActions';
import { useReportWriterSync } from './useReportWriterSync';
import { useShownOrder } from './useShownOrder';

/** Everything about one inspection order. */
export function InspectionDetails() {
  const { orderUUID, id = '' } = useStackParams<{ orderUUID: string; id: string }>();
  const uuid = orderUUID ?? id;
  return <OrderPage key={uuid} orderUUID={uuid} />;
}

function OrderPage({ orderUUID }: { orderUUID: string }) {
  const shown = useShownOrder(orderUUID);
  useReportWriterSync();
  useNumberInTitle(shown?.order.orderId);
  return (
    <View style={styles.page}>
      {shown ? <LoadedOrder {...shown} /> : <Spinner aria-label="Loading" style={styles.loading} />}
    </View>
  );
}

/**
 * The header's title takes the order's number from the route. An order that was booked offline may get another number
 * while its page is open.
 */
function useNumberInTitle(orderId: number | undefined) {
  const navigation = useNavigation();
  const opened = useStackParams<{ orderUUID: string; orderIntId: number; orderId: number }>();
  const field = opened.orderUUID ? 'orderIntId' : 'orderId';
  const inTitle = opened[field];
  useEffect(() => {
    if (orderId && inTitle && orderId !== Number(inTitle))
      navigation.getParent()?.setParams({ [field]: orderId });
  }, [navigation, field, inTitle, orderId]);
}

function LoadedOrder({ order, controls, radon }: NonNullable<ReturnType<typeof useShownOrder>>) {
  const { notice, showSnackBar, dismiss } = useSnackbar();
  const actions = useOrderActions(order, showSnackBar);
  const { message, shownAs, handleModalClose } = useOutcomes(showSnackBar);
  const { writeReport, isWaiting } = useWriteReport();
  const hasReportWriter = useOfficeSettings().some(
    ({ key, value }) => key === REPORT_WRITER_ACCESS && value === 'yes',
  );
  const [sheet, setSheet] = useState<OpenedSheet>();
  const [userType, setUserType] = useState<UserType>();
  const [note, setNote] = useState<InspectionNote>();
  const scroller = useRef<ComponentRef<typeof ScrollView>>(null);
  const closeSheet = () => setSheet(undefined);
  const isScheduled = Boolean(order.scheduledDate) && !order.isCancelled;

  return (
    <>
      <View style={styles.page}>
        <ScrollView ref={scroller} keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
          {shownAs === 'banner' && message && <OutcomeBanner {...message} />}
          <OrderSections
            order={order}
            controls={controls}
            radon={radon}
            actions={actions}
            openSheet={setSheet}
            openPerson={setUserType}
            editNote={setNote}
            scrollTo={(y) => scroller.current?.scrollTo({ y, animated: true })}
          />
        </ScrollView>
        <Snackbar notice={notice} onDismiss={dismiss} />
      </View>
      {!isScheduled && (
        <BottomButton
          label="SCHEDULE"
          icon="MaterialCommunityIcons/calendar-edit"
          onPress={actions.onSchedule}
        />
      )}
      {isScheduled && hasReportWriter && (
        <BottomButton
          label="Write Report"
          icon="MaterialIcons/edit"
          onPress={() => void writeReport(order)}
        />
      )}

      <OrderStepSheet {...actions.sheet} onClose={actions.closeSheet} onDone={actions.submitEditHandler} />
      <UserActionMenu
        inspectionDetail={order}
        userType={userType}
        handleActionCloseClick={() => setUserType(undefined)}
        onBoxClick={actions.onBoxClick}
      />
      <AddNoteOptions order={order} isOpen={sheet === 'note'} onClose={closeSheet} />
      <EditNoteOptions order={order} note={note} setNote={setNote} />
      <AddPropertyPhotoOptions order={order} isOpen={sheet === 'photo'} onClose={closeSheet} />
      <SendLinkSheet
        isOpen={sheet === 'payment'}
        onClose={closeSheet}
        title="Send Payment Request"
        text={
          'Send your client a text message with a link to pay for their inspection.\n\n' +
          'To see your full list of SMS/Email events, please visit the desktop version of QAV.'
        }
        label="Send via Text"
        send={() => textToClient(sendPaymentLink, order)}
      />
      <MessageSuccessFail
        visibleModal={shownAs === 'result'}
        onClickCloseButton={handleModalClose}
        messageTypeSuccess={message?.success}
        message={message?.message}
      />
      <PaymentMessageSuccessFail
        visiblePaymentMessageModal={shownAs === 'payment'}
        onClickCloseButton={handleModalClose}
        message={message?.message}
      />
      <SyncingDialog visible={isWaiting} />
    </>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: siteColors.white },
  loading: { marginTop: 48 },
  content: { width: '100%', maxWidth: 760, alignSelf: 'center', paddingBottom: 80 },
});
