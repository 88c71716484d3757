import { useEffect, useState } from 'react';
import { dayjs } from '@/foundation/format/dates';
import { device } from '@/platform/device';

const MINUTE_MS = 60_000;
/** What moments of one minute or day have in common, as long as the phone stays in its time zone. */
const units = { minute: 'YYYY-MM-DD HH:mm Z', day: 'YYYY-MM-DD Z' };

function readClock(unit: keyof typeof units) {
  const now = dayjs();
  return { now, name: now.format(units[unit]) };
}

/**
 * The current time. The component is drawn again when the next minute or day begins, and at once when the app comes
 * back to the front: timers stand still while a phone sleeps.
 */
export function useNow(unit: keyof typeof units = 'minute') {
  const [read, setRead] = useState(() => readClock(unit));
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    const follow = () => {
      const current = readClock(unit);
      setRead((before) => (before.name === current.name ? before : current));
      clearTimeout(timer);
      timer = setTimeout(follow, MINUTE_MS - (current.now.valueOf() % MINUTE_MS));
    };
    follow();
    const end = device.onActive(follow);
    return () => {
      clearTimeout(timer);
      end();
    };
  }, [unit]);
  return read.now;
}
