import { use, useEffect, useEffectEvent, useState } from 'react';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import { FEES } from '@/foundation/constants/stepKeys';
import { logError } from '@/foundation/logger';
import { fetchFeeList } from '@/orders/fees/getFeeSummaryV2';
import type { FeeSummaryItem } from '@/orders/fees/priceHelpers';
import { notices } from '@/platform/notices';
import { useOrderStep } from '../useOrderStep';

/**
 * For pages that book an order: asks the office for the fees of a draft whose package or services have changed, in
 * case the user does not go through the fee step again. True while it does. It waits while `isChoosing`: in the sheet
 * every tap changes the services.
 */
export function useFreshFees(isChoosing: boolean): boolean {
  const isOnline = use(GlobalContext).isOnline !== false;
  const { order, save } = useOrderStep(FEES, {});
  const fees = order.FEES;
  const [failed, setFailed] = useState<typeof fees>();
  const isAsking = isOnline && !isChoosing && fees.isOutdated === true && failed !== fees;

  const ask = useEffectEvent(() => fetchFeeList(order));
  const store = useEffectEvent((orderFees: FeeSummaryItem[]) => save({ orderFees }));
  useEffect(() => {
    if (!isAsking) return;
    let isWanted = true;
    ask().then(
      (fetched) => isWanted && store(fetched),
      (error) => {
        logError(`useFreshFees: ${error}`);
        if (!isWanted) return;
        setFailed(fees);
        notices.alert(
          'Fees',
          'The fees for the changed package and services could not be loaded. Please check the fees before you book.',
        );
      },
    );
    return () => {
      isWanted = false;
    };
  }, [isAsking, fees]);
  return isAsking;
}
