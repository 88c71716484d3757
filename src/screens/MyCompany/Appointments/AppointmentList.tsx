import { useNavigation } from '@react-navigation/native';
import { FlashList, type FlashListRef } from '@shopify/flash-list';
import { useEffect, useMemo, useRef, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { NothingFound } from '@/components/display/NothingFound';
import { useCurrencyLabel } from '@/components/hooks/useCurrencyLabel';
import { Icon } from '@/components/icons/Icon';
import { QavText } from '@/components/text/QavText';
import type { AppointmentRow } from '@/figures/ownerStats';
import { BODY_REGULAR, BODY_SEMI_BOLD, LABEL_SEMI_BOLD } from '@/foundation/constants/componentTypes';
import { DATE_FORMAT, TIME_FORMAT_HH_MM } from '@/foundation/format/dateFormats';
import { dayjs, type Moment } from '@/foundation/format/dates';
import { dayTitle, groupByDay } from '@/foundation/format/dayGroups';
import { showNegativePriceFormat } from '@/foundation/format/formatters';
import type { Navigation } from '@/navigation/moves';
import { navigateToInspection } from '@/navigation/navigationHelpers';
import { useAppDispatch } from '@/store/selectors';
import { siteColors } from '@/styles/appColors';

interface AppointmentListProps {
  appointments: readonly AppointmentRow[];
  /** Puts the rows under their days, and scrolls to this one. */
  selectedDay?: Moment;
  hidesAmounts: boolean;
}

/** A text is the header of that day. */
type Item = AppointmentRow | string;

const isAhead = (date: string) => dayjs().isBefore(date);

export function AppointmentList({ appointments, selectedDay, hidesAmounts }: AppointmentListProps) {
  const currencyLabel = useCurrencyLabel();
  const hasDays = selectedDay !== undefined;
  const items = useMemo<readonly Item[]>(
    () => (hasDays ? [...groupByDay(appointments)].flatMap(([day, rows]) => [day, ...rows]) : appointments),
    [appointments, hasDays],
  );

  const list = useRef<FlashListRef<Item>>(null);
  const [isDrawn, setDrawn] = useState(false);
  useEffect(() => {
    const index = isDrawn && selectedDay ? items.indexOf(selectedDay.format(DATE_FORMAT)) : -1;
    if (index >= 0) void list.current?.scrollToIndex({ index });
  }, [isDrawn, selectedDay, items]);

  const dispatch = useAppDispatch();
  const navigation = useNavigation<Navigation>();
  const open = ({ id, orderId, isScheduled, startDate }: AppointmentRow) =>
    dispatch(
      navigateToInspection(navigation, {
        orderUUID: orderId,
        orderIntId: id,
        isScheduled,
        isFuture: isAhead(startDate),
      }),
    );

  if (items.length === 0) return <NothingFound text="No record found" />;
  const selected = selectedDay?.format(DATE_FORMAT);
  return (
    <FlashList
      ref={list}
      data={items}
      getItemType={(item) => (typeof item === 'string' ? 'sectionHeader' : 'row')}
      maintainVisibleContentPosition={{ disabled: true }}
      onLoad={() => setDrawn(true)}
      renderItem={({ item }) =>
        typeof item === 'string' ? (
          <QavText
            role="heading"
            type={LABEL_SEMI_BOLD}
            style={[styles.day, item === selected && styles.blue]}
          >
            {dayTitle(item)}
          </QavText>
        ) : (
          <Row
            row={item}
            currencyLabel={hidesAmounts ? undefined : currencyLabel}
            onPress={() => open(item)}
          />
        )
      }
    />
  );
}

interface RowProps {
  row: AppointmentRow;
  /** Without it the row shows no amount. */
  currencyLabel?: string;
  onPress: () => void;
}

const Row = ({ row, currencyLabel, onPress }: RowProps) => (
  <Pressable role="button" onPress={onPress} style={({ pressed }) => [styles.row, pressed && styles.pressed]}>
    <View style={styles.number}>
      <Cell text={String(row.id)} style={styles.blue} />
      <Cell text={dayjs(row.date).format(TIME_FORMAT_HH_MM)} isPlain />
    </View>
    <View style={styles.names}>
      <Cell text={row.inspectorName} />
      <Cell text={row.orderType} isPlain />
    </View>
    {currencyLabel !== undefined && (
      <View style={styles.amount}>
        <Cell text="Revenue:" style={styles.grey} />
        <Cell
          text={row.totalFees === undefined ? '' : showNegativePriceFormat(row.totalFees, currencyLabel)}
        />
      </View>
    )}
    <Icon name="MaterialIcons/navigate-next" color={siteColors.mediumGrey} />
  </Pressable>
);

const Cell = ({ text, isPlain, style }: { text: string; isPlain?: boolean; style?: { color: string } }) => (
  <QavText
    type={isPlain ? BODY_REGULAR : BODY_SEMI_BOLD}
    selectable={false}
    numberOflines={1}
    style={[styles.cell, isPlain && styles.grey, style]}
  >
    {text}
  </QavText>
);

const styles = StyleSheet.create({
  day: {
    paddingHorizontal: 16,
    paddingVertical: 8,
    color: siteColors.darkGrey,
    backgroundColor: siteColors.lightGrey,
  },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingLeft: 16,
    paddingRight: 8,
    paddingVertical: 8,
    borderBottomWidth: 1,
    borderColor: siteColors.lighterGrey,
  },
  pressed: { backgroundColor: siteColors.veryLightBlue },
  number: { minWidth: 52 },
  names: { flex: 1 },
  amount: { alignItems: 'flex-end' },
  cell: { minHeight: 24 },
  blue: { color: siteColors.blue500 },
  grey: { color: siteColors.darkGrey },
});
