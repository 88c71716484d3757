import { type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';
import { QavText } from '@/components/text/QavText';
import { LABEL_BOLD } from '@/foundation/constants/componentTypes';
import * as statuses from '@/foundation/constants/statuses';
import { siteColors } from '@/styles/appColors';

const done = siteColors.statusPaidBackground;
const open = siteColors.statusUnpaidBackground;

/** The colours of each status, under its name with "Background" and "Text". */
const statusStyle = StyleSheet.create({
  [statuses.STATUS_SCHEDULED_BACKGROUND]: { backgroundColor: siteColors.blue50 },
  [statuses.STATUS_SCHEDULED_TEXT]: { color: siteColors.statusScheduledText },
  [statuses.STATUS_UNSCHEDULED_BACKGROUND]: { backgroundColor: siteColors.statusUnscheduledBackground },
  [statuses.STATUS_UNSCHEDULED_TEXT]: { color: siteColors.statusUnscheduledText },
  [statuses.STATUS_COMPLETED_BACKGROUND]: { backgroundColor: siteColors.statusCompletedBackground },
  [statuses.STATUS_COMPLETED_TEXT]: { color: siteColors.statusCompletedText },
  [statuses.STATUS_CANCELLED_BACKGROUND]: { backgroundColor: siteColors.statusCancelledBackground },
  [statuses.STATUS_CANCELLED_TEXT]: { color: siteColors.statusCancelledText },
  // like "Paid", not in the purple of the palette
  [statuses.STATUS_SIGNED_BACKGROUND]: { backgroundColor: done },
  [statuses.STATUS_SIGNED_TEXT]: { color: siteColors.statusPaidText },
  [statuses.STATUS_UNSIGNED_BACKGROUND]: { backgroundColor: open },
  [statuses.STATUS_UNSIGNED_TEXT]: { color: siteColors.statusUnsignedText },
  [statuses.STATUS_PAID_BACKGROUND]: { backgroundColor: done },
  [statuses.STATUS_PAID_TEXT]: { color: siteColors.statusPaidText },
  [statuses.STATUS_UNPAID_BACKGROUND]: { backgroundColor: open },
  [statuses.STATUS_UNPAID_TEXT]: { color: siteColors.statusUnpaidText },
});

type StatusName =
  | typeof statuses.STATUS_SCHEDULED
  | typeof statuses.STATUS_UNSCHEDULED
  | typeof statuses.STATUS_COMPLETED
  | typeof statuses.STATUS_CANCELLED
  | typeof statuses.STATUS_SIGNED
  | typeof statuses.STATUS_UNSIGNED
  | typeof statuses.STATUS_PAID
  | typeof statuses.STATUS_UNPAID;

interface InspectionStatusChipProps {
  statusName: StatusName;
  /** Shown instead of the status' name, in its colours. */
  label?: string;
  textStyle?: StyleProp<TextStyle>;
  backgroundStyle?: StyleProp<ViewStyle>;
}

/** A state of an order, in its colours. */
export const InspectionStatusChip = ({
  statusName,
  label,
  textStyle,
  backgroundStyle,
}: InspectionStatusChipProps) => (
  <View style={[styles.box, statusStyle[`${statusName}Background`], backgroundStyle]}>
    <QavText
      type={LABEL_BOLD}
      selectable={false}
      style={[styles.text, statusStyle[`${statusName}Text`], textStyle]}
    >
      {label || statusName}
    </QavText>
  </View>
);

const styles = StyleSheet.create({
  box: { alignItems: 'center', justifyContent: 'center', borderRadius: 5 },
  text: { paddingVertical: 5, paddingHorizontal: 10 },
});
