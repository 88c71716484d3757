import { useNavigation } from '@react-navigation/native';
import { use, useEffect, useState } from 'react';
import { isRadonService } from '@/calendar/ancillary/ancillaryRequests';
import { fetchSearchableOrders, type SearchableOrderRow } from '@/calendar/ancillary/searchableOrders';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import {
  CREATE_RADON_DROP_OFF_SELECT_USER,
  SELECT_ANCILLARY_INSPECTOR,
} from '@/foundation/constants/routeNames';
import { moveTo, type Navigation } from '@/navigation/moves';
import { tellUnableToLoad } from '@/navigation/tellUnableToLoad';
import type { ShownOrder } from '@/orders/requests/officeOrderId';
import { notices } from '@/platform/notices';
import { attachOrder } from '@/store/calendar/services/attachedOrder';
import { fetchInspectionDetailByUUID, fetchPacDetails } from '@/store/orders/details';
import { useAppDispatch, useCreateAncillary, useEditOrder } from '@/store/selectors';

/**
 * The orders found for the typed text. The answer to an older search is dropped, and a failed search runs again when
 * the connection returns.
 */
export function useOrderSearch() {
  const { isOnline } = use(GlobalContext);
  const [search, setSearch] = useState({ text: '' });
  const [answer, setAnswer] = useState<{ rows?: SearchableOrderRow[] }>();
  useEffect(() => {
    if (isOnline === false) return setAnswer({});
    let isNewest = true;
    void fetchSearchableOrders(search.text).then((rows) => isNewest && setAnswer({ rows }));
    return () => {
      isNewest = false;
    };
  }, [search, isOnline]);
  return {
    rows: answer?.rows,
    hasFailed: answer !== undefined && !answer.rows,
    search: (text: string) => setSearch({ text }),
    retry() {
      setAnswer(undefined);
      setSearch({ ...search });
    },
  };
}

/** The order in the sheet, and what "Attach to Order" does. An order attached earlier in the flow opens by itself. */
export function useOrderSheet() {
  const dispatch = useAppDispatch();
  const navigation = useNavigation<Navigation>();
  const isRadon = isRadonService(useCreateAncillary().ANCILLARY_SERVICE);
  const attached = useEditOrder().EDIT_SETTINGS?.orderUUID;
  const [tapped, setTapped] = useState(attached);
  const [loaded, setLoaded] = useState<string>();

  useEffect(() => {
    if (!tapped) return;
    let isNewest = true;
    void dispatch(fetchPacDetails(tapped));
    void dispatch(fetchInspectionDetailByUUID(tapped)).then((isFound) => {
      if (!isNewest) return;
      if (isFound) return setLoaded(tapped);
      setTapped(undefined);
      tellUnableToLoad('the inspection');
    });
    return () => {
      isNewest = false;
    };
  }, [tapped, dispatch]);

  const close = () => {
    setTapped(undefined);
    setLoaded(undefined);
  };
  return {
    isOpen: Boolean(tapped),
    /** Absent while the order loads. */
    orderUUID: loaded === tapped ? loaded : undefined,
    open: setTapped,
    close,
    async attach(order: ShownOrder) {
      const { success, message } = await dispatch(attachOrder(order));
      if (!success) return notices.alert('Error', message, [{ text: 'Okay' }]);
      close();
      moveTo(navigation, isRadon ? CREATE_RADON_DROP_OFF_SELECT_USER : SELECT_ANCILLARY_INSPECTOR);
    },
  };
}
