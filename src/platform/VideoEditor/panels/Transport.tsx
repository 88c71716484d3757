import { useSyncExternalStore } from 'react';
import { IconButton } from '../../editors/controls/buttons';
import type { Preview } from '../Preview';
import { clockOf } from '../videoEdit';

export function Transport({ preview, length }: { preview: Preview; length: number }) {
  const time = useSyncExternalStore(preview.onFrame, preview.getTime);
  const isPlaying = useSyncExternalStore(preview.onFrame, preview.getIsPlaying);
  return (
    <div className="ed-row ed-transport">
      <IconButton
        label={isPlaying ? 'Pause' : 'Play'}
        icon={isPlaying ? 'pause' : 'play'}
        onClick={() => (isPlaying ? preview.pause() : preview.play())}
      />
      <input
        type="range"
        aria-label="Position"
        aria-valuetext={clockOf(time)}
        max={length}
        step="any"
        value={time}
        onChange={({ target }) => preview.seek(target.valueAsNumber)}
      />
      <span className="ed-figure">
        {clockOf(time)} / {clockOf(length)}
      </span>
    </div>
  );
}
