import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import type { RadonAppointment } from '@/calendar/radon/orderRadon';
import type { Notice } from '@/components/overlays/Snackbar';
import {
  CALENDAR,
  EMAIL_EVENTS,
  REPORT_LIST_SCREEN,
  SEND_EMAIL_TEMPLATE_SCREEN,
  SIGNAGREEMENT,
} from '@/foundation/constants/routeNames';
import { dayjs } from '@/foundation/format/dates';
import type { Navigation } from '@/navigation/moves';
import { navigateToRadon } from '@/navigation/navigationHelpers';
import { openOrderDocument } from '@/navigation/openOrderDocument';
import type { InspectionDetail } from '@/orders/details/inspectionDetail';
import type { Outcome } from '@/orders/outcome';
import {
  reActivateInspection,
  scheduleInspection,
  unscheduledInspection,
} from '@/store/orders/changes/changeSchedule';
import { beginOrderEdit } from '@/store/orders/drafts/beginOrderEdit';
import { saveOrderEdit } from '@/store/orders/drafts/saveOrderEdit';
import { useAppDispatch } from '@/store/selectors';
import type { AppThunk } from '@/store/thunks';
import type { OrderStepKey } from '../OrderSteps/orderSteps';

/** The actions on the order shown. The snackbar shows their outcomes. */
export function useOrderActions(order: InspectionDetail, showSnackBar: (notice: Notice) => void) {
  const dispatch = useAppDispatch();
  const navigation = useNavigation<Navigation>();
  const [sheet, setSheet] = useState<{ isOpen: boolean; step?: OrderStepKey }>({ isOpen: false });
  const closeSheet = () => setSheet(({ step }) => ({ isOpen: false, step }));

  const change = (action: AppThunk<Promise<Outcome>>) => () => void dispatch(action).then(showSnackBar);

  const onBoxClick = async (step: OrderStepKey) => {
    if (await dispatch(beginOrderEdit(order.id))) setSheet({ isOpen: true, step });
  };
  const submitEditHandler = async () => {
    const outcome = await dispatch(saveOrderEdit(order.id));
    if (outcome.success) {
      closeSheet();
      showSnackBar(outcome);
    }
    return outcome;
  };
  const goToRadon = ({ id = '', intId = 0, startDate }: RadonAppointment) =>
    void dispatch(
      navigateToRadon(navigation, {
        orderId: id,
        id: intId,
        orderUUID: order.id,
        isFuture: [startDate, order.date].some((date) => date && dayjs(date).isAfter(dayjs())),
        isKnownRadon: true,
        screenName: CALENDAR,
        backScreen: '',
      }),
    );
  const open = (route: string) => () => openOrderDocument(navigation, route, order);

  return {
    sheet,
    closeSheet,
    onBoxClick: (step: OrderStepKey) => void onBoxClick(step),
    submitEditHandler,
    goToRadon,
    unschedule: change(unscheduledInspection(order.id)),
    onSchedule: change((order.isCancelled ? reActivateInspection : scheduleInspection)(order.id)),
    handleSignAgreement: open(SIGNAGREEMENT),
    openReports: open(REPORT_LIST_SCREEN),
    openEmailEvents: open(EMAIL_EVENTS),
    openEmailTemplates: open(SEND_EMAIL_TEMPLATE_SCREEN),
  };
}

export type OrderActions = ReturnType<typeof useOrderActions>;
