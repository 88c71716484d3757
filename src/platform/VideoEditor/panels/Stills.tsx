import { useEffect, useState } from 'react';
import type { Footage } from '../footage';

/** Fills its parent with the first `count` stills of a file, or with all. */
export function Stills({ footage, count }: { footage: Footage; count?: number }) {
  const [stills, setStills] = useState<string[]>([]);
  useEffect(() => void footage.stills().then(setStills), [footage]);
  return (
    <div className="ed-stills">
      {stills.slice(0, count).map((still, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two stills can be the same picture
        <img key={index} src={still} alt="" />
      ))}
    </div>
  );
}
