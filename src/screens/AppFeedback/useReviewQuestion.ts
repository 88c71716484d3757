import { useIsFocused } from '@react-navigation/native';
import { useEffect, useRef, useState } from 'react';
import type { SheetHandle } from '@/components/overlays/BottomSheetRBSheet';
import { appFeedbackDisplayReview } from '@/session/appFeedback';

/**
 * The handle of the `AppFeedbackYesNo` sheet. The sheet opens once while the page is mounted, if the question is due.
 */
export function useReviewQuestion(isLoaded = true) {
  const sheet = useRef<SheetHandle>(null);
  const isFocused = useIsFocused();
  const [isDue, setDue] = useState(false);
  useEffect(() => {
    void appFeedbackDisplayReview().then(setDue);
  }, []);
  const isTime = isDue && isLoaded && isFocused;
  useEffect(() => {
    if (!isTime) return;
    sheet.current?.open();
    setDue(false);
  }, [isTime]);
  return sheet;
}
