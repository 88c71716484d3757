import { useNavigation, usePreventRemove } from '@react-navigation/native';
import { useEffect, useRef } from 'react';
import { device } from '@/platform/device';
import { askToLeave } from './askToLeave';

/**
 * For a form whose input is nowhere else. Once something is changed, its own button, Back and the swipe of an iPhone
 * ask before they close it, and the browser before it reloads the page. Call the function that it returns when the
 * form is saved.
 */
export function useAskBeforeClosing(isChanged: boolean): () => void {
  const navigation = useNavigation();
  const isSaved = useRef(false);
  usePreventRemove(isChanged, ({ data: { action } }) => {
    const close = () => navigation.dispatch(action);
    if (isSaved.current) close();
    else askToLeave('changes', close);
  });
  useEffect(() => (isChanged ? device.onUnload(() => !isSaved.current) : undefined), [isChanged]);
  return () => {
    isSaved.current = true;
  };
}
