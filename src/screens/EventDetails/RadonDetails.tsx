import { StyleSheet, View } from 'react-native';
import { useStackParams } from '@/navigation/stackParams';
import { useOwnRecord } from '@/navigation/useOwnRecord';
import { useInspectionDetailById, useRadonDetail } from '@/store/selectors';
import { onFetchInspectionDetailById, onFetchRadonDetail } from '@/store/slices';
import { siteColors } from '@/styles/appColors';
import { AppFeedbackYesNo } from '../AppFeedback/AppFeedbackYesNo';
import { useReviewQuestion } from '../AppFeedback/useReviewQuestion';
import { EventPage } from './EventPage';
import { MapView } from './MapView';
import { RadonDetailSection } from './RadonDetailSection';

/** A visit to set up radon equipment or to fetch it. */
export function RadonDetails() {
  const { orderId, orderUUID } = useStackParams<{ orderId: string; orderUUID: string }>();
  const radon = useOwnRecord(useRadonDetail(), orderId, onFetchRadonDetail);
  const order = useOwnRecord(useInspectionDetailById(), orderUUID, onFetchInspectionDetailById);
  const feedback = useReviewQuestion(Boolean(radon && order));
  const { latitude, longitude } = radon?.radonOrder ?? {};
  return (
    <EventPage reference="editRadon">
      {radon && order && (
        <>
          {latitude && longitude ? <MapView latitude={latitude} longitude={longitude} /> : null}
          <View style={styles.divider} />
          {radon.intId && (order.orderId || radon.radonOrderId) ? (
            <RadonDetailSection radonDetail={radon} inspectionDetail={order} />
          ) : null}
        </>
      )}
      <AppFeedbackYesNo refRBBottomSheetAppFeedback={feedback} />
    </EventPage>
  );
}

const styles = StyleSheet.create({ divider: { height: 1, backgroundColor: siteColors.lightGrey } });
