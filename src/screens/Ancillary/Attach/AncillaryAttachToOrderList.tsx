import { use } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import {
  badgeOf,
  filterOrders,
  type OrderFilter,
  type SearchableOrderRow,
  whenOf,
} from '@/calendar/ancillary/searchableOrders';
import { Bubble } from '@/components/display/Bubble';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import { useNow } from '@/components/hooks/useNow';
import { Icon } from '@/components/icons/Icon';
import { QavText } from '@/components/text/QavText';
import { BODY_BOLD, BODY_REGULAR, SUB_TITLE_SEMI_BOLD } from '@/foundation/constants/componentTypes';
import { siteColors } from '@/styles/appColors';

const badges = {
  Unscheduled: [siteColors.lightBlue, siteColors.blue700],
  Scheduled: [siteColors.blue500, siteColors.white],
  Overdue: [siteColors.darkRed, siteColors.white],
  Cancelled: [siteColors.lighterGrey, siteColors.black],
  Completed: [siteColors.qavGreen, siteColors.white],
} as const;

interface OrderListProps {
  rows: readonly SearchableOrderRow[];
  filter: OrderFilter;
  onClick: (row: SearchableOrderRow) => void;
}

export function AncillaryAttachToOrderList({ rows, filter, onClick }: OrderListProps) {
  const { globalDateFormat, globalTimeFormat } = use(GlobalContext);
  const now = useNow();
  return filterOrders(rows, filter, now).map(({ key, row }) => {
    const badge = badgeOf(row, now);
    const [backgroundColor, color] = badges[badge];
    return (
      <Pressable
        key={key}
        role="button"
        onPress={() => onClick(row)}
        style={({ pressed }) => [styles.row, pressed && styles.pressed]}
      >
        <View style={styles.disc}>
          <Icon name="MaterialCommunityIcons/home-outline" size={19} color={siteColors.blue500} />
        </View>
        <View style={styles.texts}>
          <QavText type={SUB_TITLE_SEMI_BOLD} selectable={false}>
            {row.address ?? ''}
          </QavText>
          <QavText type={BODY_REGULAR} selectable={false} style={styles.grey}>
            {whenOf(row, globalDateFormat, globalTimeFormat, now)}
          </QavText>
          <QavText type={BODY_REGULAR} selectable={false} style={styles.grey}>
            {`Order ID:${row.id}`}
          </QavText>
          <Bubble style={[styles.badge, { backgroundColor }]}>
            <QavText type={BODY_BOLD} selectable={false} style={[styles.capitals, { color }]}>
              {badge}
            </QavText>
          </Bubble>
        </View>
      </Pressable>
    );
  });
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    gap: 12,
    padding: 16,
    borderBottomWidth: 1,
    borderBottomColor: siteColors.borderGreyE9,
  },
  pressed: { backgroundColor: siteColors.lighterBlue },
  disc: {
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 20,
    backgroundColor: siteColors.veryLightBlue,
  },
  texts: { flex: 1, gap: 2 },
  grey: { color: siteColors.darkGrey },
  badge: { width: 140, marginTop: 4, paddingVertical: 4, paddingHorizontal: 0 },
  capitals: { textTransform: 'uppercase' },
});
