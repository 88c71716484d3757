import { useState } from 'react';

export interface History<Edit> {
  edit: Edit;
  /** Consecutive changes with the same `group`, such as those of a slider, are undone in one step. */
  change(next: Partial<Edit>, group?: string): void;
  undo?(): void;
  redo?(): void;
}

export function useHistory<Edit>(first: () => Edit): History<Edit> {
  const [{ steps, at }, setState] = useState<{ steps: Edit[]; at: number; group?: string }>(() => ({
    steps: [first()],
    at: 0,
  }));
  return {
    edit: steps[at]!,
    change: (next, group) =>
      setState((now) => {
        const kept = now.steps.slice(0, group && group === now.group ? now.at : now.at + 1);
        return { steps: [...kept, { ...now.steps[now.at]!, ...next }], at: kept.length, group };
      }),
    undo: at > 0 ? () => setState({ steps, at: at - 1 }) : undefined,
    redo: at < steps.length - 1 ? () => setState({ steps, at: at + 1 }) : undefined,
  };
}
