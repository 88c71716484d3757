import { createContext, use } from 'react';

/** What the stack around a screen was opened with. */
export const StackParams = createContext<object | undefined>(undefined);

/** The parameters with which the stack of the calling screen was opened: all its screens share them. */
export const useStackParams = <Params extends object>() => (use(StackParams) ?? {}) as Partial<Params>;
