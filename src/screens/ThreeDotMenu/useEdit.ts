import { useNavigation } from '@react-navigation/native';
import type { EventEditMode } from '@/calendar/events/eventDraft';
import {
  EDIT_EVENT,
  EDIT_RADON_DROP_OFF,
  EDIT_RADON_PICKUP,
  NEW_INSPECTION,
} from '@/foundation/constants/routeNames';
import { RADON_DROP_OFF, RADON_PICK_UP } from '@/foundation/constants/stepKeys';
import type { Navigation } from '@/navigation/moves';
import type { InspectionDetail } from '@/orders/details/inspectionDetail';
import { notices } from '@/platform/notices';
import { beginEventEdit, beginRadonEdit, readEventToEdit } from '@/store/calendar/events/beginEventEdit';
import { beginFormEdit } from '@/store/orders/drafts/beginOrderEdit';
import { useAppDispatch } from '@/store/selectors';
import type { ScreenKind } from './menuItems';

const radonForms = { [RADON_DROP_OFF]: EDIT_RADON_DROP_OFF, [RADON_PICK_UP]: EDIT_RADON_PICKUP };

const RECURRING =
  'This is a recurring event. If you edit all events, those that were changed or deleted one by one go back to the series.';

/** Fills the drafts for an edit of the appointment shown, then opens its form. */
export function useEdit(
  uuid: string,
): Record<ScreenKind, (order: InspectionDetail | undefined) => Promise<void>> {
  const dispatch = useAppDispatch();
  const navigation = useNavigation<Navigation>();
  const open = (route: string) => {
    if (navigation.isFocused()) navigation.navigate(route);
  };

  return {
    async inspection() {
      if (await dispatch(beginFormEdit(uuid))) open(NEW_INSPECTION);
    },
    async event() {
      const event = await dispatch(readEventToEdit(uuid));
      if (!event) return;
      const edit = async (mode: EventEditMode) => {
        if (await dispatch(beginEventEdit(event, mode))) open(EDIT_EVENT);
      };
      if (!event.recurringType) return edit('event');
      notices.alert('Edit Event', RECURRING, [
        { text: 'Edit this event only', onPress: () => void edit('oneOfSeries') },
        { text: 'Edit all events in this series', onPress: () => void edit('series') },
        { text: 'Cancel', style: 'destructive' },
      ]);
    },
    async radon(order) {
      const visit = order && (await dispatch(beginRadonEdit(uuid, order.id)));
      if (visit) open(radonForms[visit]);
    },
  };
}
