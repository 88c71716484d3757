import { useEffect, useState } from 'react';
import { dayjs, type Moment } from '@/foundation/format/dates';

/** The current time. The component is drawn again every minute. */
export function useNow(): Moment {
  const [now, setNow] = useState(() => dayjs());
  useEffect(() => {
    const timer = setTimeout(() => setNow(dayjs()), 60_000 - now.second() * 1000);
    return () => clearTimeout(timer);
  }, [now]);
  return now;
}
