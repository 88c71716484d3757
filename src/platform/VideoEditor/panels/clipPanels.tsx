import { type PointerEvent, useState, useSyncExternalStore } from 'react';
import { Button, IconButton, ToolButton } from '../../editors/controls/buttons';
import { followArrowKey, followDrag } from '../../editors/controls/followDrag';
import type { Preview } from '../Preview';
import { type Clip, clockOf, trimmed } from '../videoEdit';
import { Stills } from './Stills';

const KEY_STEP = 0.1;

interface ClipsProps {
  clips: Clip[];
  preview: Preview;
  onChange(clips: Clip[], group?: string): void;
}

/** Both panels work on the clip that the preview shows. */
function useShownClip({ clips, preview }: ClipsProps) {
  const shownId = useSyncExternalStore(preview.onFrame, preview.getClipId);
  const index = Math.max(
    0,
    clips.findIndex(({ id }) => id === shownId),
  );
  const showClip = (at: number) => {
    preview.pause();
    preview.show(clips[at]!, clips[at]!.start);
  };
  return { index, clip: clips[index]!, showClip };
}

export function CompositionPanel({ onAdd, ...props }: ClipsProps & { onAdd(): void }) {
  const { clips, onChange } = props;
  const { index, clip, showClip } = useShownClip(props);
  const others = clips.filter((other) => other !== clip);
  const moveTo = (at: number) => onChange([...others.slice(0, at), clip, ...others.slice(at)]);
  return (
    <>
      <div className="ed-row ed-scroll">
        {clips.map(({ id, footage, start, end }, at) => (
          <Button
            key={id}
            className="ed-clip"
            aria-label={`Clip ${at + 1}, ${clockOf(end - start)}`}
            aria-pressed={at === index}
            onClick={() => showClip(at)}
          >
            <Stills footage={footage} time={start} />
            <span>{clockOf(end - start)}</span>
          </Button>
        ))}
      </div>
      <div className="ed-row">
        <ToolButton label="Add video" icon="add" onClick={onAdd} />
        <ToolButton label="Earlier" icon="left" disabled={index === 0} onClick={() => moveTo(index - 1)} />
        <ToolButton
          label="Later"
          icon="right"
          disabled={index === others.length}
          onClick={() => moveTo(index + 1)}
        />
        <ToolButton
          label="Remove"
          icon="remove"
          disabled={others.length === 0}
          onClick={() => onChange(others)}
        />
      </div>
    </>
  );
}

export function TrimPanel(props: ClipsProps) {
  const { clips, preview, onChange } = props;
  const { index, clip, showClip } = useShownClip(props);
  const [dragged, setDragged] = useState<Clip>();
  const { footage, start, end } = dragged ?? clip;
  const percent = (time: number) => `${(100 * time) / footage.duration}%`;

  const handle = (edge: 'start' | 'end', label: string, time: number) => {
    const moved = (seconds: number) => {
      const next = trimmed(clip, edge, clip[edge] + seconds);
      preview.show(next, next[edge]);
      return next;
    };
    const keep = (next: Clip, group?: string) => {
      setDragged(undefined);
      onChange(
        clips.map((other) => (other === clip ? next : other)),
        group,
      );
    };
    const drag = (event: PointerEvent<HTMLElement>) => {
      const perPixel = footage.duration / event.currentTarget.parentElement!.clientWidth;
      preview.pause();
      followDrag(
        event,
        ({ x }) => setDragged(moved(x * perPixel)),
        ({ x }) => keep(moved(x * perPixel)),
      );
    };
    return (
      <div
        className={edge === 'start' ? 'ed-end ed-start' : 'ed-end'}
        style={{ left: percent(time) }}
        role="slider"
        tabIndex={0}
        aria-label={label}
        aria-valuemin={0}
        aria-valuemax={footage.duration}
        aria-valuenow={time}
        aria-valuetext={clockOf(time)}
        onPointerDown={drag}
        onKeyDown={(event) =>
          followArrowKey(event, ({ x, y }) => keep(moved((x - y) * KEY_STEP), `${edge} ${clip.id}`))
        }
      />
    );
  };

  const hasOthers = clips.length > 1;
  return (
    <>
      <div className="ed-row" style={{ minHeight: 44 }}>
        {hasOthers && (
          <IconButton
            label="Previous clip"
            icon="left"
            disabled={index === 0}
            onClick={() => showClip(index - 1)}
          />
        )}
        <span className="ed-figure">
          {hasOthers && `Clip ${index + 1}: `}
          {clockOf(start)} – {clockOf(end)}
        </span>
        {hasOthers && (
          <IconButton
            label="Next clip"
            icon="right"
            disabled={index === clips.length - 1}
            onClick={() => showClip(index + 1)}
          />
        )}
      </div>
      <div className="ed-strip">
        <Stills key={clip.id} footage={footage} />
        <div className="ed-cut" style={{ left: 0, width: percent(start) }} />
        <div className="ed-cut" style={{ left: percent(end), right: 0 }} />
        <div className="ed-kept" style={{ left: percent(start), width: percent(end - start) }} />
        {handle('start', 'Trim start', start)}
        {handle('end', 'Trim end', end)}
      </div>
    </>
  );
}
