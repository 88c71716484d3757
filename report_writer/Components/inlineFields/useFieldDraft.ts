import { useEffect, useRef, useState } from 'react';

const uncommitted = new Set<() => void>();

/** Commits what is being typed into any field, before the comment is read or the app is left. */
export function commitDrafts(): void {
  for (const commit of uncommitted) commit();
}

/** A field's typed text. It is committed once: by `commit`, by `commitDrafts`, or when the field goes. */
export function useFieldDraft(stored: string, onCommit: (text: string) => void) {
  const [draft, setDraft] = useState<string>();
  const pending = useRef<() => void>(undefined);
  useEffect(() => () => pending.current?.(), []);

  const discard = () => {
    if (pending.current) uncommitted.delete(pending.current);
    pending.current = undefined;
    setDraft(undefined);
  };
  const type = (text: string) => {
    discard();
    setDraft(text);
    pending.current = () => {
      discard();
      if (text !== stored) onCommit(text);
    };
    uncommitted.add(pending.current);
  };
  return { text: draft ?? stored, type, discard, commit: () => pending.current?.() };
}
