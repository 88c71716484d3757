import { type RefObject, useEffect, useEffectEvent } from 'react';
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { CrossButton } from '@/components/buttons/CrossButton';
import { Spinner } from '@/components/display/Spinner';
import { BottomSheetRBSheet, type SheetHandle } from '@/components/overlays/BottomSheetRBSheet';
import { QavText } from '@/components/text/QavText';
import {
  LABEL_REGULAR,
  ORDER_DETAILS_CARD_VALUE,
  SUB_TITLE_SEMI_BOLD,
} from '@/foundation/constants/componentTypes';
import { siteColors } from '@/styles/appColors';
import { sheetCorners } from '@/styles/sheetCorners';
import { ActionButton, ClockButtons } from './ClockButtons';
import { TimeClockCard } from './TimeClockCard';
import type { TimeClock } from './useTimeClock';

/** The user's entries for an order today, their total, and the buttons that add the next one. */
export function TimeClockSheet({ sheet, clock }: { sheet: RefObject<SheetHandle | null>; clock: TimeClock }) {
  const { height } = useWindowDimensions();
  return (
    <BottomSheetRBSheet
      aria-label="Time Tracker"
      refRBSheet={sheet}
      height={height * 0.85}
      containerStyle={styles.sheet}
    >
      <SheetContent clock={clock} onClose={() => sheet.current?.close()} />
    </BottomSheetRBSheet>
  );
}

function SheetContent({ clock, onClose }: { clock: TimeClock; onClose: () => void }) {
  const { today, entries, total, view, isBusy, problem } = clock;
  const load = useEffectEvent(() => void clock.load());
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new day has other entries
  useEffect(() => load(), [today]);
  const hasNothing = entries.length === 0 && !isBusy && !problem;
  return (
    <>
      <View style={styles.head}>
        <View style={styles.side} />
        <QavText role="heading" type={SUB_TITLE_SEMI_BOLD}>
          Time Tracker
        </QavText>
        <View style={styles.side}>
          <CrossButton onPress={onClose} />
        </View>
      </View>
      <ScrollView tabIndex={0} style={styles.list} contentContainerStyle={styles.entries}>
        {entries.map(({ key, type, timeText }) => (
          <TimeClockCard key={key} type={type} timeText={timeText} recordKey={key} />
        ))}
        {(problem || hasNothing) && (
          <QavText type={ORDER_DETAILS_CARD_VALUE} style={styles.notice}>
            {problem || 'No entries today'}
          </QavText>
        )}
      </ScrollView>
      <View style={styles.footer}>
        <QavText type={LABEL_REGULAR} aria-label={`Total ${total}`} style={styles.total}>
          {total}
        </QavText>
        {isBusy ? (
          <Spinner aria-label="Loading" size="large" color={siteColors.blue500} />
        ) : problem ? (
          <ActionButton label="TRY AGAIN" color={siteColors.blue500} onPress={() => void clock.load()} />
        ) : (
          <ClockButtons view={view} clock={clock} />
        )}
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  sheet: { ...sheetCorners, paddingHorizontal: 0 },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingVertical: 12,
    paddingHorizontal: 16,
  },
  side: { width: 24 },
  list: { flex: 1 },
  entries: { gap: 8, paddingHorizontal: 16, paddingBottom: 16 },
  notice: { paddingVertical: 32, textAlign: 'center', color: siteColors.darkGrey },
  footer: {
    minHeight: 80,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 16,
    borderTopWidth: 1,
    borderTopColor: siteColors.lighterGrey,
  },
  total: { flex: 1, fontSize: 16 },
});
