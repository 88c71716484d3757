import { memo } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import type { CalendarEvent, DayViewCalendarEvent } from '@/calendar/calendarEventModel';
import type { MoreBox as More } from '@/calendar/dayView/dayViewGeometry';
import { summaryOf } from '@/calendar/mapEvent';
import { Icon } from '@/components/icons/Icon';
import { QavText } from '@/components/text/QavText';
import { MONTH_DATE_FORMAT, SHORT_TIME_FORMAT } from '@/foundation/format/dateFormats';
import type { Moment } from '@/foundation/format/dates';
import { siteColors } from '@/styles/appColors';

interface EventBoxProps {
  event: DayViewCalendarEvent;
  /** The day that is shown. */
  day: Moment;
  onOpen: (entry: CalendarEvent) => void;
}

const LINE_HEIGHT = 20;
/** Whole lines only; the borders and the padding take 4 points. */
const linesIn = (height: number) => Math.max(1, Math.floor((height - 4) / LINE_HEIGHT));

/** A box that is higher than the screen repeats its text, so that it can be read wherever the day is scrolled to. */
const textsIn = (height: number) => (height > 600 ? Math.floor(height / 240) : 1);

/** An appointment of the timeline. */
export const EventBox = memo(function EventBox({ event, day, onOpen }: EventBoxProps) {
  const { top, left, width, height, backgroundColor, highlightColor, textColor, address, startDate } = event;
  const summary = summaryOf(event);
  const texts = Array.from({ length: textsIn(height) }, (_, index) => index);
  const room = height / texts.length;
  return (
    <Pressable
      role="button"
      aria-label={`${startDate?.format(startDate.isSame(day, 'day') ? SHORT_TIME_FORMAT : MONTH_DATE_FORMAT)} ${summary}`}
      onPress={() => onOpen(event)}
      style={({ pressed }) => [
        styles.box,
        { top, left, width, height, backgroundColor, borderColor: backgroundColor },
        pressed && styles.pressed,
      ]}
    >
      <View style={[styles.stripe, { backgroundColor: highlightColor }]} />
      <View style={styles.texts}>
        {texts.map((index) => (
          <View key={index} style={{ height: room }}>
            <QavText
              selectable={false}
              numberOflines={linesIn(room)}
              style={[styles.text, { color: textColor }]}
            >
              {address && <Icon name="MaterialCommunityIcons/map-marker" size={18} color={highlightColor} />}
              {address ? ` ${summary}` : summary}
            </QavText>
          </View>
        ))}
      </View>
    </Pressable>
  );
});

/** Stands for the appointments that have no room beside the others. */
export const MoreBox = ({ event, count, top, height, onOpen }: More & { onOpen: () => void }) => (
  <Pressable
    role="button"
    onPress={onOpen}
    style={({ pressed }) => [
      styles.box,
      styles.more,
      { top, left: event.left, width: event.width, height, backgroundColor: event.backgroundColor },
      pressed && styles.pressed,
    ]}
  >
    <QavText selectable={false} style={[styles.count, { backgroundColor: event.highlightColor }]}>
      {`+${count}`}
    </QavText>
    <QavText selectable={false} style={styles.word}>
      more
    </QavText>
  </Pressable>
);

const styles = StyleSheet.create({
  box: {
    position: 'absolute',
    flexDirection: 'row',
    marginLeft: 8,
    borderWidth: 1,
    borderRadius: 3,
    overflow: 'hidden',
  },
  pressed: { opacity: 0.7 },
  stripe: { width: 9 },
  texts: { flex: 1, minWidth: 0 },
  text: {
    paddingHorizontal: 4,
    paddingTop: 2,
    fontSize: 16,
    lineHeight: LINE_HEIGHT,
    fontWeight: 'bold',
  },
  more: { flexDirection: 'column', alignItems: 'center', paddingTop: 8, borderColor: siteColors.blue500 },
  count: {
    paddingHorizontal: 6,
    paddingVertical: 2,
    borderRadius: 5,
    overflow: 'hidden',
    color: siteColors.white,
    fontSize: 14,
    fontWeight: 'bold',
  },
  word: { color: siteColors.white, fontSize: 14, fontWeight: 'bold' },
});
