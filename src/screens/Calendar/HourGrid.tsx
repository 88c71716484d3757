import { StyleSheet, View } from 'react-native';
import { hourLines, nowLine } from '@/calendar/dayView/dayViewGeometry';
import { getDayViewWidth } from '@/calendar/dayView/dayViewLayout';
import { QavText } from '@/components/text/QavText';
import type { Moment } from '@/foundation/format/dates';
import { siteColors } from '@/styles/appColors';

interface LinesProps {
  now: Moment;
  /** The width of the window. */
  width: number;
}

const lineWidth = (width: number) => getDayViewWidth(width) - 70;
const colorOf = (isNow: boolean) => (isNow ? siteColors.blue500 : siteColors.lighterGrey);

/** The hours of a day with their lines. */
export const HourGrid = ({ now, width }: LinesProps) => (
  <View aria-hidden style={StyleSheet.absoluteFill}>
    {hourLines(now).map(({ hour, label, labelTop, labelLeft, top, halfTop, isNow, isHalfNow }) => (
      <View key={hour}>
        <QavText
          selectable={false}
          style={[styles.hour, { top: labelTop, left: labelLeft }, isNow && styles.blue]}
        >
          {label}
        </QavText>
        {[
          { at: top, isBlue: isNow },
          { at: halfTop, isBlue: isHalfNow },
        ].map(({ at, isBlue }) => (
          <View
            key={at}
            style={[styles.line, { top: at, width: lineWidth(width), backgroundColor: colorOf(isBlue) }]}
          />
        ))}
      </View>
    ))}
  </View>
);

/** The present moment, over the appointments that are under way. */
export function NowLine({ now, width }: LinesProps) {
  const line = nowLine(now);
  if (!line) return null;
  return (
    <View aria-hidden style={[StyleSheet.absoluteFill, styles.over]}>
      <QavText selectable={false} style={[styles.now, { top: line.labelTop }]}>
        {line.label}
      </QavText>
      <View style={[styles.line, styles.nowLine, { top: line.top, width: lineWidth(width) + 6 }]}>
        <View style={styles.dot} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  over: { pointerEvents: 'none' },
  hour: {
    position: 'absolute',
    color: siteColors.darkGrey,
    fontSize: 12,
    lineHeight: 14,
    fontWeight: 'bold',
  },
  blue: { color: siteColors.blue500 },
  line: { position: 'absolute', left: 60, height: 1 },
  now: {
    position: 'absolute',
    left: 5,
    paddingVertical: 1,
    backgroundColor: siteColors.white,
    color: siteColors.blue500,
    fontSize: 10,
    lineHeight: 12,
    fontWeight: 'bold',
  },
  nowLine: { backgroundColor: siteColors.blue500 },
  dot: {
    position: 'absolute',
    top: -4.5,
    left: -5,
    width: 10,
    height: 10,
    borderRadius: 5,
    backgroundColor: siteColors.blue500,
  },
});
