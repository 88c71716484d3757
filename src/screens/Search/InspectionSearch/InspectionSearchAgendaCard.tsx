import { memo } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { FadeIn } from '@/components/display/FadeIn';
import { InspectionStatusChip } from '@/components/display/InspectionStatusChip';
import { QavText } from '@/components/text/QavText';
import { ANCILLARY, INSPECTION, RADON } from '@/foundation/constants/appConstants';
import { BODY_REGULAR, BODY_SEMI_BOLD, SUB_BODY_REGULAR } from '@/foundation/constants/componentTypes';
import { SHORT_TIME_FORMAT_WITH_MERIDIAN } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import {
  getAgreementStatusFromSearch,
  getAppointmentStatusFromSearch,
  getPaymentStatusFromSearch,
} from '@/orders/details/inspectionStatusHelpers';
import type { InspectionSearchRecord } from '@/orders/search/fastSearch';
import { siteColors } from '@/styles/appColors';

interface CardProps {
  record: InspectionSearchRecord;
  /** Whose name stands at the right; the inspector's comes with the calendar colour. */
  person: 'client' | 'inspector';
  onPress: (record: InspectionSearchRecord) => void;
}

const kindNames: Record<string, string> = {
  [INSPECTION]: 'Inspection',
  [RADON]: 'Radon',
  [ANCILLARY]: 'Ancillary service',
};

export const InspectionSearchAgendaCard = memo(({ record, person, onPress }: CardProps) => {
  const kind = kindNames[record.type];
  if (!kind)
    return (
      <Pressable role="button" onPress={() => onPress(record)} style={styles.card}>
        <QavText type={BODY_REGULAR} selectable={false} style={styles.alone}>
          {record.inspectorName}
        </QavText>
      </Pressable>
    );

  const { address1, address2, city, state, zip, inspectorBGColor } = record;
  const address = [address1, address2, city, state, zip].filter(Boolean).join(' ');
  const time = Number.isNaN(record.at) ? '' : dayjs(record.at).format(SHORT_TIME_FORMAT_WITH_MERIDIAN);
  const number = String((record.type === INSPECTION ? record.id : record.eventId) || '');
  const name = person === 'client' ? record.name : record.inspectorName;
  const status = getAppointmentStatusFromSearch(record);
  const agreement = getAgreementStatusFromSearch(record);
  const payment = getPaymentStatusFromSearch(record);
  const bar =
    person === 'inspector' && inspectorBGColor
      ? { borderLeftWidth: 4, borderColor: `#${inspectorBGColor}` }
      : undefined;
  return (
    <FadeIn>
      <Pressable
        role="button"
        onPress={() => onPress(record)}
        style={({ pressed }) => [styles.card, pressed && styles.pressed]}
      >
        <View style={styles.line}>
          {/* The chip tells the status by its colour alone. */}
          <View role="img" aria-label={`${kind} ${number}, ${status}`}>
            <InspectionStatusChip statusName={status} label={number} textStyle={styles.chip} />
          </View>
          <InspectionStatusChip statusName={agreement} textStyle={styles.chip} />
          <InspectionStatusChip statusName={payment} textStyle={styles.chip} />
          {name ? (
            <View style={[styles.person, bar]}>
              <QavText type={SUB_BODY_REGULAR} selectable={false} numberOflines={1}>
                {name}
              </QavText>
            </View>
          ) : null}
        </View>
        <View style={styles.line}>
          <QavText type={BODY_SEMI_BOLD} selectable={false} numberOflines={1} style={styles.address}>
            {address}
          </QavText>
          <QavText type={BODY_REGULAR} selectable={false}>
            {time}
          </QavText>
        </View>
      </Pressable>
    </FadeIn>
  );
});

const styles = StyleSheet.create({
  card: {
    // Screen readers begin with the number, which stands in the lower line.
    flexDirection: 'column-reverse',
    gap: 6,
    paddingHorizontal: 16,
    paddingVertical: 10,
    borderBottomWidth: 2,
    borderColor: siteColors.lightGrey,
    backgroundColor: siteColors.white,
  },
  pressed: { backgroundColor: siteColors.veryLightBlue },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  address: { flex: 1 },
  alone: { textAlign: 'right' },
  chip: { paddingHorizontal: 8 },
  person: {
    flexShrink: 1,
    marginLeft: 'auto',
    paddingHorizontal: 8,
    paddingVertical: 5,
    borderRadius: 5,
    backgroundColor: siteColors.lightGrey,
  },
});
