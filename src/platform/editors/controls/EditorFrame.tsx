import { type ReactNode, useEffect, useEffectEvent } from 'react';
import type { Bridge } from '../bridge/types';
import type { Drawing } from '../drawing/useDrawing';
import { Button, IconButton, ToolButton } from './buttons';
import { TextEntry, Wait, type WaitProps } from './covers';
import type { IconName } from './Icon';
import { STYLE_SHEET } from './styleSheet';
import type { History } from './useHistory';

/** The root of an editor's page. With `aria-modal`, the browser's Back button calls the app's back handlers. */
export const EditorPage = ({ label, children }: { label: string; children: ReactNode }) => (
  <div className="ed" role="dialog" aria-modal="true" aria-label={label}>
    <style>{STYLE_SHEET}</style>
    {children}
  </div>
);

/** Shown in place of the editor while its file is read, and when that has failed. */
export function NotOpened({ bridge, share, failure }: { bridge: Bridge; share?: number; failure?: string }) {
  const leave = () => void bridge.leave();
  if (!failure) return <Wait text="Opening" share={share} cancel={leave} />;
  return (
    <div className="ed-cover ed-wait">
      <span role="alert">{failure}</span>
      <Button className="ed-pill" onClick={leave}>
        Close
      </Button>
    </div>
  );
}

interface EditorFrameProps<Tab extends string> {
  bridge: Bridge;
  history: Pick<History<unknown>, 'undo' | 'redo'>;
  drawing: Drawing;
  tabs: Record<Tab, { label: string; icon: IconName }>;
  tab: Tab;
  onTab(tab: NoInfer<Tab>): void;
  /** The controls of `tab`. */
  panel: ReactNode;
  onDone(): void;
  /** Covers the editor. */
  wait?: WaitProps;
  children: ReactNode;
}

/** The parts that both editors have around their picture: the top bar, a panel, the tabs and the keyboard shortcuts. */
export function EditorFrame<Tab extends string>(props: EditorFrameProps<Tab>) {
  const { bridge, history, drawing, tabs, tab, onTab, panel, onDone, wait, children } = props;
  const { undo, redo } = history;
  const { typing, selected, removeSelected } = drawing;
  const isCovered = Boolean(wait ?? typing);

  const hasChanges = Boolean(undo ?? typing?.text);
  const tellChanges = useEffectEvent((now: boolean) => void bridge.setHasChanges(now));
  useEffect(() => tellChanges(hasChanges), [hasChanges]);

  const onKey = useEffectEvent((event: KeyboardEvent) => {
    if (isCovered) return;
    const command = event.ctrlKey || event.metaKey ? event.key.toLowerCase() : '';
    if (command === 'y' || (command === 'z' && event.shiftKey)) redo?.();
    else if (command === 'z') undo?.();
    else if (event.key === 'Delete' || event.key === 'Backspace') removeSelected();
    else return;
    event.preventDefault();
  });
  useEffect(() => {
    const listener = (event: KeyboardEvent) => onKey(event);
    document.addEventListener('keydown', listener);
    return () => document.removeEventListener('keydown', listener);
  }, []);

  return (
    <>
      <div className="ed-contents" inert={isCovered}>
        <div className="ed-bar">
          <IconButton label="Close" icon="close" onClick={() => void bridge.leave()} />
          <div className="ed-row">
            <IconButton label="Undo" icon="undo" disabled={!undo} onClick={undo} />
            <IconButton label="Redo" icon="redo" disabled={!redo} onClick={redo} />
            <IconButton
              label="Delete selection"
              icon="remove"
              disabled={!selected}
              onClick={removeSelected}
            />
          </div>
          <Button className="ed-primary" onClick={onDone}>
            Done
          </Button>
        </div>
        {children}
        <div key={tab} className="ed-panel" role="tabpanel" aria-label={tabs[tab].label}>
          {panel}
        </div>
        <div className="ed-tabs" role="tablist">
          {(Object.keys(tabs) as Tab[]).map((name) => (
            <ToolButton
              key={name}
              {...tabs[name]}
              role="tab"
              aria-selected={name === tab}
              onClick={() => onTab(name)}
            />
          ))}
        </div>
      </div>
      {typing && <TextEntry {...typing} />}
      {wait && <Wait {...wait} />}
    </>
  );
}
