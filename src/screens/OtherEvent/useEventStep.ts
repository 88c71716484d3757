import { useNavigation } from '@react-navigation/native';
import { EDIT_OTHER_EVENT_SUMMARY } from '@/foundation/constants/routeNames';
import { moveTo, type Navigation } from '@/navigation/moves';
import type { OtherEventFilledData } from '@/orders/drafts/drafts';
import { createOtherEvent } from '@/store/orders/drafts/draftSlices';
import { fillDraft } from '@/store/orders/drafts/fillDraft';
import { useAppDispatch, useCreateOtherEvent } from '@/store/selectors';

/** What all steps of an event have in common, in a new event and in an edit. */
export function useEventStep() {
  const dispatch = useAppDispatch();
  const navigation = useNavigation<Navigation>();
  const draft = useCreateOtherEvent();
  const isEdit = draft.EDIT_SETTINGS.isEdit === true;
  return {
    draft,
    isEdit,
    /** Writes these entries and moves on. An edit then counts as changed. */
    finish(
      entries: Partial<OtherEventFilledData>,
      createRoute: string,
      editRoute: string = EDIT_OTHER_EVENT_SUMMARY,
    ) {
      const changed = isEdit && {
        EDIT_SETTINGS: { ...draft.EDIT_SETTINGS, isCurrentScreenRecordUpdated: true },
      };
      dispatch(fillDraft(createOtherEvent, { ...entries, ...changed }));
      moveTo(navigation, isEdit ? editRoute : createRoute);
    },
  };
}
