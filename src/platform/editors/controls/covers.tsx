import type { KeyboardEvent } from 'react';
import type { Drawing } from '../drawing/useDrawing';
import { Button, IconButton } from './buttons';

export interface WaitProps {
  text: string;
  /** From 0 to 1, where it is known. */
  share?: number;
  cancel?(): void;
}

export const Wait = ({ text, share, cancel }: WaitProps) => (
  <div className="ed-cover ed-wait">
    <span role="status">{text}…</span>
    <progress aria-label={text} value={share} />
    {cancel && (
      <Button className="ed-pill" autoFocus onClick={cancel}>
        Cancel
      </Button>
    )}
  </div>
);

function focusAtEnd(field: HTMLTextAreaElement | null) {
  field?.focus();
  field?.setSelectionRange(field.value.length, field.value.length);
}

/** The field for a text of the picture. It is at the top, where the keyboard does not cover it. */
export function TextEntry({ text, onText, onDone, onCancel }: NonNullable<Drawing['typing']>) {
  const onKeyDown = (event: KeyboardEvent) => {
    const isDone = event.key === 'Enter' && (event.ctrlKey || event.metaKey);
    if (event.nativeEvent.isComposing || (event.key !== 'Escape' && !isDone)) return;
    event.preventDefault();
    if (isDone) onDone();
    else onCancel();
  };
  return (
    <div className="ed-cover">
      {/* By the click, which ends a tap: after an earlier event it would press what the cover has hidden. */}
      <button type="button" aria-hidden tabIndex={-1} className="ed-cover" onClick={onDone} />
      <div className="ed-row ed-entry" style={{ zIndex: 3 }}>
        <IconButton label="Cancel" icon="close" onClick={onCancel} />
        <textarea
          ref={focusAtEnd}
          aria-label="Text"
          placeholder="Type your text"
          rows={2}
          value={text}
          onChange={({ target }) => onText(target.value)}
          onKeyDown={onKeyDown}
        />
        <Button className="ed-primary" onClick={onDone}>
          OK
        </Button>
      </div>
    </div>
  );
}
