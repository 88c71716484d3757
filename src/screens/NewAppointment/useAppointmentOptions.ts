import { useNavigation } from '@react-navigation/native';
import { useEffect } from 'react';
import * as routes from '@/foundation/constants/routeNames';
import { discardDrafts } from '@/navigation/leaving/discardDrafts';
import type { Navigation } from '@/navigation/moves';
import { startAncillaryService, startNewOrder, startOtherEvent } from '@/navigation/startNewOrder';
import { takeHandOver } from '@/store/orders/handOver';
import { useAppDispatch, useAppSelector } from '@/store/selectors';

/**
 * Starts the flows of the options screen. If another page has stored a client or agent for a new order, its first
 * step opens at once.
 */
export function useAppointmentOptions() {
  const dispatch = useAppDispatch();
  const navigation = useNavigation<Navigation>();
  // True while the drafts hold a stored order, which the ancillary flow has loaded into them.
  const hasAttachedOrder = useAppSelector(({ createOrder, editOrder, createRadon, editRadon }) =>
    [createOrder, editOrder, createRadon, editRadon].some(
      ({ filledData }) => filledData.EDIT_SETTINGS?.orderUUID,
    ),
  );

  useEffect(() => {
    dispatch(discardDrafts(routes.CREATE_ORDER));
    void dispatch(takeHandOver()).then((isTaken) => {
      if (isTaken) return dispatch(startNewOrder(navigation, routes.CREATE_ORDER_PROPERTY_ADDRESS));
    });
  }, [dispatch, navigation]);

  const openOrder = (route: string) => () => {
    if (hasAttachedOrder) dispatch(discardDrafts(routes.CREATE_ORDER));
    void dispatch(startNewOrder(navigation, route));
  };
  return {
    openWizard: openOrder(routes.CREATE_ORDER_PROPERTY_ADDRESS),
    openForm: openOrder(routes.NEW_INSPECTION),
    openAncillaryService: () => dispatch(startAncillaryService(navigation, routes.SELECT_ANCILLARY_SERVICE)),
    openOtherEvent: () => dispatch(startOtherEvent(navigation, routes.CREATE_OTHER_EVENT_DESCRIPTION)),
  };
}
