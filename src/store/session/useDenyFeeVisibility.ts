import { useEffect } from 'react';
import { fetchUserDenyFeeVisibility } from '@/database/tables/userTable';
import { logError } from '@/foundation/logger';
import { oneAtATime } from '@/foundation/oneAtATime';
import { create } from '@/store/resettableStores';

const useFeeVisibility = create<{ denied?: number | null }>(() => ({}));

/** However many cards ask at once, the phone is asked once. */
const readFeeVisibility = () =>
  oneAtATime('readFeeVisibility', async () => {
    try {
      const answer = await fetchUserDenyFeeVisibility();
      const denied = answer === undefined ? null : Number(answer);
      if (useFeeVisibility.getState().denied !== denied) useFeeVisibility.setState({ denied });
    } catch (error) {
      logError(`in readFeeVisibility: ${error}`);
    }
  });

/**
 * 1 when amounts are hidden from the signed-in user, 0 when they are shown, null when the phone does not know him.
 * Undefined until it was read.
 */
export function useDenyFeeVisibility(): number | null | undefined {
  const { denied } = useFeeVisibility();
  useEffect(() => void readFeeVisibility(), []);
  return denied;
}
