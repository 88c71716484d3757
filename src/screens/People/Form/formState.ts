import { useState, useSyncExternalStore } from 'react';
import { type PersonForm, validation } from '@/people/personForms';
import {
  ADDRESS,
  type PersonData,
  type PersonValues,
  toSend,
  valuesOf,
  withDisplayName,
} from '@/people/personValues';

interface Entries extends PersonValues {
  /** The user has changed something, even if it was changed back. */
  isChanged: boolean;
  usesAgencyAddress: boolean;
}

/** The values live outside React, so that a keystroke draws only the components that read its field. */
function createFormState(form: PersonForm, record: PersonData | undefined) {
  const start = valuesOf(record ?? { sendSMS: form.sendSMS });
  let entries: Entries = { ...start, isChanged: false, usesAgencyAddress: false };
  const listeners = new Set<() => void>();
  const set = (changes: Partial<Entries>) => {
    entries = { ...entries, ...changes };
    for (const listener of listeners) listener();
  };
  return {
    form,
    record,
    start,
    read: () => entries,
    subscribe(listener: () => void) {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
    /** For changes that do not come from the user. */
    set,
    change(entered: Partial<PersonValues>) {
      const changes = withDisplayName(entered, entries, start);
      const keys = (Object.keys(changes) as (keyof PersonValues)[]).filter(
        (key) => changes[key] !== entries[key],
      );
      if (keys.length === 0) return;
      const leavesAgency = [...ADDRESS, 'agencyId' as const].some((key) => keys.includes(key));
      set({ ...changes, isChanged: true, ...(leavesAgency && { usesAgencyAddress: false }) });
    },
    fault: () => validation(form, entries, start),
    toSend: () => toSend(entries, start),
  };
}

export type FormState = ReturnType<typeof createFormState>;

/** The record is read once, when the form opens. */
export const useFormState = (form: PersonForm, record?: PersonData): FormState =>
  useState(() => createFormState(form, record))[0];

export function useEntry<Key extends keyof Entries>(state: FormState, key: Key): Entries[Key] {
  return useSyncExternalStore(state.subscribe, () => state.read()[key]);
}
