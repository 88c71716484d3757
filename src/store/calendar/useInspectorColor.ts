import { useEffect } from 'react';
import { inspectorColor } from '@/calendar/eventColors';
import { fetchUserBackgroundColorById } from '@/database/tables/userTable';
import { logError } from '@/foundation/logger';
import { oneAtATime } from '@/foundation/oneAtATime';
import { create } from '@/store/resettableStores';
import { siteColors } from '@/styles/appColors';

const useInspectorColors = create<Record<number, string>>(() => ({}));

/** However many cards ask for the same inspector, the phone is asked once. */
const readColor = (intId: number) =>
  oneAtATime(`readColor ${intId}`, async () => {
    try {
      const color = inspectorColor(await fetchUserBackgroundColorById(intId));
      if (useInspectorColors.getState()[intId] !== color) useInspectorColors.setState({ [intId]: color });
    } catch (error) {
      logError(`in readColor: ${error}`);
    }
  });

/** The colour of an inspector in the calendar; blue without one, and until it is known. */
export function useInspectorColor(intId: number | undefined): string {
  const colors = useInspectorColors();
  useEffect(() => {
    if (intId) void readColor(intId);
  }, [intId]);
  return (intId && colors[intId]) || siteColors.blue500;
}
