import { useNavigation } from '@react-navigation/native';
import {
  EMAIL_EVENTS,
  REPORT_LIST_SCREEN,
  SEND_EMAIL_TEMPLATE_SCREEN,
  SIGNAGREEMENT,
} from '@/foundation/constants/routeNames';
import type { Navigation } from '@/navigation/moves';
import { openOrderDocument } from '@/navigation/openOrderDocument';
import type { InspectionDetail } from '@/orders/details/inspectionDetail';
import type { Outcome } from '@/orders/outcome';
import { notices } from '@/platform/notices';
import type { OfficeUser } from '@/session/records';
import { cancelInspection, unscheduledInspection } from '@/store/orders/changes/changeSchedule';
import { reassignOrder } from '@/store/orders/changes/reassignOrder';
import { useAppDispatch } from '@/store/selectors';
import { setMessage } from '@/store/slices';
import type { AppThunk } from '@/store/thunks';
import type { MenuAction, ScreenKind } from './menuItems';
import { useDeletion } from './useDeletion';
import { useEdit } from './useEdit';

interface Shown {
  kind: ScreenKind;
  /** The UUID of the order, or of the event on event screens. */
  uuid: string;
  intId: number;
  order: InspectionDetail | undefined;
  openPhoto: () => void;
  openPayment: () => void;
  openReassign: () => void;
}

/** What the items of the menu do. */
export function useMenuActions({ kind, uuid, intId, order, openPhoto, openPayment, openReassign }: Shown) {
  const dispatch = useAppDispatch();
  const navigation = useNavigation<Navigation>();
  const edit = useEdit(uuid)[kind];
  const handleDeleteAction = useDeletion(uuid, intId)[kind];

  /** The order's own page shows the outcome in its snackbar. Other screens have none, so a toast does. */
  const change = async (action: AppThunk<Promise<Outcome>>, reference: string) => {
    const { success, message } = await dispatch(action);
    if (!message) return;
    if (kind === 'inspection') dispatch(setMessage({ reference, success, message }));
    else notices.toast(message, 'long');
  };
  const handleAgentSelect = async (inspector: OfficeUser) => {
    const { success, message } = await dispatch(reassignOrder(order?.id, inspector));
    // the page closes with this message: the order now belongs to another inspector
    if (success) dispatch(setMessage({ reference: 'reassignInspector', success, message }));
    else notices.toast(message || 'Please try again', 'long');
  };
  const document = (route: string) => (shown: InspectionDetail) =>
    openOrderDocument(navigation, route, shown);

  const ofOrder: Partial<Record<MenuAction, (shown: InspectionDetail) => void>> = {
    reassign: openReassign,
    signAgreement: document(SIGNAGREEMENT),
    addPayment: openPayment,
    reports: document(REPORT_LIST_SCREEN),
    emailEvents: document(EMAIL_EVENTS),
    sendEmail: document(SEND_EMAIL_TEMPLATE_SCREEN),
    addPhoto: openPhoto,
    unschedule: ({ id }) => void change(unscheduledInspection(id), 'unscheduleOrder'),
    cancel: ({ id }) => void change(cancelInspection(id), 'cancelOrder'),
  };

  return {
    choose(action: MenuAction) {
      if (action === 'edit') void edit(order);
      else if (action === 'delete') handleDeleteAction();
      else if (order) ofOrder[action]?.(order);
    },
    tellPayment(message: string, isInView: boolean) {
      // Only the order's own page takes the message; else the next order to be opened would show it.
      if (kind === 'inspection' && isInView && navigation.isFocused())
        dispatch(setMessage({ reference: 'addPayment', success: true, message }));
      else notices.toast(message, 'long');
    },
    handleAgentSelect: (inspector: OfficeUser) => void handleAgentSelect(inspector),
  };
}
