import { displayLoader } from '@/foundation/actions';
import { oneAtATime } from '@/foundation/oneAtATime';
import type { Outcome } from '@/orders/outcome';
import { notices } from '@/platform/notices';
import { useAppDispatch } from '@/store/selectors';

/** Sends a request under the loader, once however often it is pressed, and tells why it failed. */
export function useOfficeAction() {
  const dispatch = useAppDispatch();
  return (what: string, title: string, send: () => Promise<Outcome>): Promise<Outcome> =>
    oneAtATime(what, async () => {
      dispatch(displayLoader(true));
      const outcome = await send().finally(() => dispatch(displayLoader(false)));
      if (!outcome.success) notices.alert(title, outcome.message);
      return outcome;
    });
}
