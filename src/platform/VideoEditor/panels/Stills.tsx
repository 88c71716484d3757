import { useEffect, useState } from 'react';
import type { Footage } from '../footage';

/** Fills its parent with the stills of a file, or with the one nearest to `time`. */
export function Stills({ footage, time }: { footage: Footage; time?: number }) {
  const [stills, setStills] = useState<string[]>([]);
  useEffect(() => void footage.stills.then(setStills), [footage]);
  const nearest = Math.floor(((time ?? 0) / footage.duration) * stills.length);
  const shown = time === undefined ? stills : stills.slice(nearest, nearest + 1);
  return (
    <div className="ed-stills">
      {shown.map((still, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two stills can be the same picture
        <img key={index} src={still} alt="" />
      ))}
    </div>
  );
}
