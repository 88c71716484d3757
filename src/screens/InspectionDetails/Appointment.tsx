import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import type { RadonAppointment } from '@/calendar/radon/orderRadon';
import { InspectionStatusChip } from '@/components/display/InspectionStatusChip';
import { useNow } from '@/components/hooks/useNow';
import { GreyLabel } from '@/components/text/GreyLabel';
import { QavText } from '@/components/text/QavText';
import { BODY_REGULAR } from '@/foundation/constants/componentTypes';
import type { InspectionDetail } from '@/orders/details/inspectionDetail';
import { getAppointmentStatus, getPaymentStatus } from '@/orders/details/inspectionStatusHelpers';
import { useRadonAppointmentTypeList } from '@/store/selectors';
import { siteColors } from '@/styles/appColors';
import { inspectionTimes, radonLabel, radonTimes } from './appointmentTexts';
import { Chevron } from './Card';

interface AppointmentProps {
  inspectionDetail: InspectionDetail;
  radonDetail: readonly RadonAppointment[];
  onInspectionClick: () => void;
  goToRadon: (radon: RadonAppointment) => void;
}

/** When an order takes place: the inspection itself, and each visit for radon equipment. */
export function Appointment({
  inspectionDetail: order,
  radonDetail,
  onInspectionClick,
  goToRadon,
}: AppointmentProps) {
  const now = useNow();
  const types = useRadonAppointmentTypeList();
  const { isCancelled } = order;
  return (
    <View style={styles.rows}>
      <Row
        color={isCancelled ? siteColors.statusOrderCanceledBackground : siteColors.blue700}
        label="Inspection"
        times={inspectionTimes(order, now)}
        isStruck={isCancelled}
        onPress={onInspectionClick}
      >
        <InspectionStatusChip
          statusName={isCancelled ? getAppointmentStatus(order) : getPaymentStatus(order)}
          textStyle={styles.status}
          backgroundStyle={styles.chip}
        />
      </Row>
      {radonDetail.map((radon) => (
        <Row
          key={radon.id}
          color={siteColors.mediumGreen}
          label={radonLabel(radon, types)}
          times={radonTimes(radon, now)}
          onPress={() => goToRadon(radon)}
        >
          <Chevron />
        </Row>
      ))}
    </View>
  );
}

interface RowProps {
  color: string;
  label: string;
  times: string;
  isStruck?: boolean;
  onPress: () => void;
  /** At the end of the row. */
  children: ReactNode;
}

const Row = ({ color, label, times, isStruck = false, onPress, children }: RowProps) => (
  <Pressable
    role="button"
    onPress={onPress}
    style={({ pressed }) => [styles.row, { borderLeftColor: color }, pressed && styles.pressed]}
  >
    <GreyLabel text={label} />
    <QavText type={BODY_REGULAR} selectable={false} style={[styles.times, isStruck && styles.struck]}>
      {times}
    </QavText>
    {children}
  </Pressable>
);

const styles = StyleSheet.create({
  rows: { gap: 8, paddingHorizontal: 16 },
  row: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingVertical: 8,
    paddingHorizontal: 6,
    borderWidth: 1,
    borderColor: siteColors.borderGreyE9,
    borderLeftWidth: 4,
    borderRadius: 5,
  },
  pressed: { backgroundColor: siteColors.lighterBlue },
  times: { flex: 1, lineHeight: 20 },
  struck: { textDecorationLine: 'line-through' },
  chip: { height: 30 },
  status: { fontSize: 14 },
});
