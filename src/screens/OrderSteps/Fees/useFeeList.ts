import { StackActions, useNavigation } from '@react-navigation/native';
import { use, useEffect, useEffectEvent, useState } from 'react';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import { ANCILLARY_SUMMARY } from '@/foundation/constants/routeNames';
import { FEES } from '@/foundation/constants/stepKeys';
import { sumOf } from '@/foundation/format/cents';
import { logError } from '@/foundation/logger';
import { applyPackagePricing, hasPackagePricing } from '@/orders/fees/feeList';
import { fetchFeeList } from '@/orders/fees/getFeeSummaryV2';
import { type FeeSummaryItem, feeTotal } from '@/orders/fees/priceHelpers';
import { useEditRadon } from '@/store/selectors';
import { useDenyFeeVisibility } from '@/store/session/useDenyFeeVisibility';
import { useSheetInput } from '../../shared/sheetInput';
import { type OrderStepProps, useOrderStep } from '../useOrderStep';

/**
 * The fees of the order being booked or edited. Changes reach the draft with `finish`; as long as the office has
 * not answered, the draft keeps the fees that it has.
 */
export function useFeeList(props: OrderStepProps) {
  const navigation = useNavigation();
  const isOnline = use(GlobalContext).isOnline !== false;
  const { isEdit, isInSheet, order, save, nextRoute, leave } = useOrderStep(FEES, props);
  const isRadon = useEditRadon().EDIT_SETTINGS?.isRadon;
  const denied = useDenyFeeVisibility();
  const [fees, setFees] = useState<FeeSummaryItem[]>();
  const [isChanged, setChanged] = useState(false);
  useSheetInput(isChanged);
  const change = (changed: FeeSummaryItem[]) => {
    setFees(changed);
    setChanged(true);
  };
  const [hasFailed, setFailed] = useState(false);
  const [wasPackageApplied, setPackageApplied] = useState(false);

  // A user from whom fees are hidden does not see them in the edit of a stored order either.
  const isStoredOrder = Boolean(order.EDIT_SETTINGS?.orderUUID);
  const isHidden = isStoredOrder && denied === 1;
  const mayLoad = !isHidden && !(isStoredOrder && denied === undefined);
  const isLoading = isOnline && !fees && !hasFailed;
  const summary = isRadon ? ANCILLARY_SUMMARY : nextRoute;

  const fetchFees = useEffectEvent(() => fetchFeeList(order));
  useEffect(() => {
    if (!isLoading || !mayLoad) return;
    let isWanted = true;
    fetchFees().then(
      (fetched) => isWanted && setFees(fetched),
      (error) => {
        logError(`Error in getFeeSummaryV2 : ${error}`);
        if (isWanted) setFailed(true);
      },
    );
    return () => {
      isWanted = false;
    };
  }, [isLoading, mayLoad]);

  const passOver = useEffectEvent(() => {
    if (isInSheet || !summary) leave(summary);
    else navigation.dispatch(StackActions.popTo(summary));
  });
  useEffect(() => {
    if (isHidden) passOver();
  }, [isHidden]);

  const packageName = order.PACKAGES_AND_SERVICES.selectedPackage?.name;
  return {
    isEdit,
    isHidden,
    isLoading,
    hasFailed: hasFailed && isOnline,
    retry: () => setFailed(false),
    fees: fees ?? [],
    /** Takes a list that a function of `feeList` has made from `fees`. */
    setFees: change,
    total: feeTotal(fees ?? order.FEES.orderFees ?? []),
    packagePricing:
      fees && packageName && isOnline
        ? {
            name: packageName,
            amount: sumOf(fees.map(({ packageAmount }) => packageAmount ?? 0)),
            isApplied: hasPackagePricing(fees) ?? wasPackageApplied,
            apply() {
              change(applyPackagePricing(fees));
              setPackageApplied(true);
            },
          }
        : undefined,
    finish() {
      save(fees ? { orderFees: fees } : order.FEES);
      leave(summary);
    },
  };
}

export type FeeList = ReturnType<typeof useFeeList>;
