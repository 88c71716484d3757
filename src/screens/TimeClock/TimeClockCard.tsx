import { type StyleProp, StyleSheet, type TextStyle, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { QavText } from '@/components/text/QavText';
import * as kinds from '@/foundation/constants/appConstants';
import { SUB_TITLE_REGULAR } from '@/foundation/constants/componentTypes';
import { siteColors } from '@/styles/appColors';

interface Look {
  label: string;
  dot?: string;
  /** Without one the card is white with a border. */
  background?: string;
}

const clockedIn = { label: 'Clocked In', dot: siteColors.mediumGreen };
const startedBreak = { label: 'Started Break', dot: siteColors.yellow700 };
const stoppedBreak = { label: 'Stopped Break', dot: siteColors.yellow700 };
const clockedOut = { label: 'Clocked Out', dot: siteColors.red700 };

const looks = {
  [kinds.TIME_CLOCK_IN]: clockedIn,
  [kinds.TIME_CLOCK_LUNCH_IN]: startedBreak,
  [kinds.TIME_CLOCK_LUNCH_OUT]: stoppedBreak,
  [kinds.TIME_CLOCK_OUT]: clockedOut,
  [kinds.RECENT_CLOCKED_IN]: { ...clockedIn, background: siteColors.statusPaidBackground },
  [kinds.RECENT_LUNCH_IN]: { ...startedBreak, background: siteColors.statusUnpaidBackground },
  [kinds.RECENT_LUNCH_OUT]: { ...stoppedBreak, background: siteColors.statusUnpaidBackground },
  [kinds.RECENT_CLOCKED_OUT]: { ...clockedOut, background: siteColors.lightRed },
  [kinds.TIME_CLOCK_WEEK_PAST_DATE]: { label: '', background: siteColors.lightGrey },
  [kinds.TIME_CLOCK_WEEK_TODAY_DATE]: { label: '' },
} satisfies Record<string, Look>;

interface TimeClockCardProps {
  type: keyof typeof looks;
  timeText: string;
  /** Shown instead of the label of the type. */
  rightText?: string;
  /** The card with the key 0 stands out. */
  recordKey: number;
  labelStyle?: StyleProp<TextStyle>;
}

/** One line of a time clock: a moment or a day, and what it says. */
export function TimeClockCard({ type, timeText, rightText, recordKey, labelStyle }: TimeClockCardProps) {
  const { label, dot, background }: Look = looks[type];
  return (
    <View style={[styles.card, background ? { backgroundColor: background } : styles.bordered]}>
      <View style={styles.time}>
        {dot && <Icon name="MaterialIcons/circle" size={18} color={dot} />}
        <QavText type={SUB_TITLE_REGULAR} style={recordKey === 0 && styles.current}>
          {timeText}
        </QavText>
      </View>
      <QavText type={SUB_TITLE_REGULAR} style={labelStyle}>
        {rightText || label}
      </QavText>
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    padding: 16,
    borderRadius: 10,
    borderWidth: 1,
    borderColor: siteColors.transparent,
  },
  bordered: { borderColor: siteColors.borderGreyE9, backgroundColor: siteColors.white },
  time: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  current: { fontWeight: 'bold' },
});
