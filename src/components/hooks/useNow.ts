import { useEffect, useState } from 'react';
import { dayjs, type Moment } from '@/foundation/format/dates';

/** The present minute: whoever shows how far away something is draws again with each. */
export function useNow(): Moment {
  const [now, setNow] = useState(() => dayjs());
  useEffect(() => {
    const timer = setTimeout(() => setNow(dayjs()), 60_000 - now.second() * 1000);
    return () => clearTimeout(timer);
  }, [now]);
  return now;
}
