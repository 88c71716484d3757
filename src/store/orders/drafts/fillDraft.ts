import type { Action } from '@/foundation/sliceKinds';
import type { AppThunk } from '@/store/thunks';

type Entry<Draft> = { [Step in keyof Draft]-?: { orderStep: Step; data: Draft[Step] } }[keyof Draft];

/** Writes these steps into a draft, each as a whole. `write` is the action creator of its slice. */
export const fillDraft =
  <Draft extends object>(write: (entry: Entry<Draft>) => Action, steps: Partial<Draft>): AppThunk =>
  (dispatch) => {
    for (const [orderStep, data] of Object.entries(steps))
      dispatch(write({ orderStep, data } as Entry<Draft>));
  };
