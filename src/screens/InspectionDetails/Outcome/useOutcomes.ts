import { type NavigationProp, type ParamListBase, useNavigation } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import type { Notice } from '@/components/overlays/Snackbar';
import { useArrivedMessage } from '@/navigation/useArrivedMessage';

/** Where each operation's outcome shows. */
const places = {
  editInspection: 'result',
  reassignInspector: 'result',
  addPayment: 'payment',
  NewInspection: 'banner',
  unscheduleOrder: 'snackbar',
  cancelOrder: 'snackbar',
} as const;
const references = Object.keys(places);

const BANNER_COMES_MS = 1000;
const BANNER_GOES_MS = 6000;

/** The outcomes of operations that were started elsewhere: on another screen or in the header's menu. */
export function useOutcomes(showSnackBar: (notice: Notice) => void) {
  const navigation = useNavigation<NavigationProp<ParamListBase>>();
  const [message, forget] = useArrivedMessage(references);
  const shownAs = message && places[message.reference as keyof typeof places];
  const [hasBanner, setBanner] = useState(false);

  useEffect(() => {
    if (message && shownAs === 'snackbar') showSnackBar(message);
  }, [message, shownAs, showSnackBar]);

  useEffect(() => {
    if (!message || shownAs !== 'banner') return;
    const coming = setTimeout(() => setBanner(true), BANNER_COMES_MS);
    const going = setTimeout(() => setBanner(false), BANNER_GOES_MS);
    return () => {
      clearTimeout(coming);
      clearTimeout(going);
      setBanner(false);
    };
  }, [message, shownAs]);

  return {
    message,
    shownAs: shownAs === 'banner' && !hasBanner ? undefined : shownAs,
    handleModalClose() {
      forget();
      // the appointment now belongs to another inspector
      if (message?.reference === 'reassignInspector') navigation.goBack();
    },
  };
}
