import { useNavigation } from '@react-navigation/native';
import { Pressable, StyleSheet, View } from 'react-native';
import { FadeIn } from '@/components/display/FadeIn';
import { QAVChip } from '@/components/display/QAVChip';
import { QavText } from '@/components/text/QavText';
import { BODY_SEMI_BOLD, SUB_TITLE_SEMI_BOLD } from '@/foundation/constants/componentTypes';
import type { Moment } from '@/foundation/format/dates';
import type { Navigation } from '@/navigation/moves';
import { navigateToInspection } from '@/navigation/navigationHelpers';
import type { InspectionDetail } from '@/orders/details/inspectionDetail';
import { useAppDispatch } from '@/store/selectors';
import { siteColors } from '@/styles/appColors';
import { AgendaCard } from './AgendaCard';
import { readableStartOf } from './agendaTimes';
import { NextInspectionOptions } from './NextInspectionOptions';

interface NextInspectionProps {
  order: InspectionDetail;
  now: Moment;
  /** Tells whether the inspection's menu, or what it has opened, lies over the page. */
  onUse: (isInUse: boolean) => void;
}

/** The next inspection, how far away it is, and what can be done with it. */
export function NextInspection({ order, now, onUse }: NextInspectionProps) {
  const dispatch = useAppDispatch();
  const navigation = useNavigation<Navigation>();
  const start = readableStartOf(order, now);
  const isNow = start === 'Now';
  const open = () => {
    const { id: orderUUID, orderId: orderIntId } = order;
    const params = { orderUUID, orderIntId, isScheduled: true, isFuture: true };
    void dispatch(navigateToInspection(navigation, params));
  };
  return (
    <FadeIn style={styles.card}>
      <View style={styles.head}>
        <Pressable accessible={false} tabIndex={-1} onPress={open} style={styles.title}>
          <QavText type={SUB_TITLE_SEMI_BOLD} role="heading" selectable={false}>
            Next Inspection
          </QavText>
          <QAVChip
            text={start}
            textType={BODY_SEMI_BOLD}
            chipStyle={isNow ? styles.now : styles.later}
            textStyle={isNow ? styles.nowText : styles.laterText}
          />
        </Pressable>
        <NextInspectionOptions inspectionDetail={order} onUse={onUse} />
      </View>
      <AgendaCard inspectionDetail={order} onPress={open} dotsVisible={false} />
    </FadeIn>
  );
}

const styles = StyleSheet.create({
  card: { borderRadius: 8, overflow: 'hidden', backgroundColor: siteColors.white },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingRight: 12,
    borderBottomWidth: 1,
    borderBottomColor: siteColors.lighterGrey,
  },
  title: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 12, padding: 12 },
  now: { backgroundColor: siteColors.veryLightBlue },
  nowText: { color: siteColors.darkBlue },
  later: { backgroundColor: siteColors.lightGrey },
  laterText: { color: siteColors.darkerGrey },
});
