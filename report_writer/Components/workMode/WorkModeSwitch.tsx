/*
 * Draws the mode toggle, whose press leaves the mode as it is and only sends a request through
 * `switchRequests`.
 */
import { useRef } from 'react';
import { Theme } from '../../Assets/theme';
import { useIsOnline } from '../../store/hooks';
import { Toggle } from '../inputs/Toggle';
import { requireInternet, switchRequests } from './switchRules';

/** Shows the work mode and asks for the network modal, where the mode is changed. */
export function WorkModeSwitch() {
  const isOnline = useIsOnline();
  // A ref blocks a second press at once, without waiting for a render.
  const isChecking = useRef(false);
  const toggleNetworkStatus = async () => {
    if (isChecking.current) return;
    isChecking.current = true;
    // Going offline needs no connection, so the check is skipped when online.
    const mayAsk = isOnline || (await requireInternet());
    isChecking.current = false;
    if (mayAsk) switchRequests.tell();
  };
  return (
    <Toggle
      label="Online mode"
      value={isOnline}
      color={Theme.PRIMARY_COLOR}
      icon={isOnline ? 'MaterialIcons/wifi' : 'MaterialIcons/wifi-off'}
      onValueChange={() => void toggleNetworkStatus()}
    />
  );
}
