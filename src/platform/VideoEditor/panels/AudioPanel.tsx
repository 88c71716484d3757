import { Button, Hint, Slider } from '../../editors/controls/buttons';
import type { Music } from '../videoEdit';

/** "Morning walk" for "…/morning-walk.mp3". */
function titleOf(url: string): string {
  const name =
    url
      .replace(/[?#].*/, '')
      .split('/')
      .at(-1) ?? '';
  const words = name.replace(/\.\w+$/, '').replace(/([-_]|%20)+/g, ' ');
  return words.charAt(0).toUpperCase() + words.slice(1);
}

interface AudioPanelProps {
  soundTracks: string[];
  music?: Music;
  canMix: boolean;
  onTrack(url: string): void;
  onChange(music: Music | undefined, group?: string): void;
}

export function AudioPanel({ soundTracks, music, canMix, onTrack, onChange }: AudioPanelProps) {
  if (soundTracks.length === 0) return <Hint>No sound tracks are available.</Hint>;
  if (!canMix)
    return <Hint>Music can't be added on this device. iPhones and iPads need system version 26 for it.</Hint>;
  return (
    <>
      {music ? (
        <div className="ed-row ed-slider" style={{ minHeight: 54 }}>
          Volume
          <Slider
            label="Volume"
            value={music.volume}
            min={0}
            onChange={(volume) => onChange({ ...music, volume }, 'volume')}
          />
        </div>
      ) : (
        <Hint>A track is mixed in with the video's own sound.</Hint>
      )}
      <div className="ed-row ed-scroll" style={{ minHeight: 54 }}>
        <Button className="ed-pill" aria-pressed={!music} onClick={() => music && onChange(undefined)}>
          None
        </Button>
        {soundTracks.map((url) => (
          <Button
            key={url}
            className="ed-pill"
            aria-pressed={url === music?.url}
            onClick={() => onTrack(url)}
          >
            {titleOf(url)}
          </Button>
        ))}
      </div>
    </>
  );
}
