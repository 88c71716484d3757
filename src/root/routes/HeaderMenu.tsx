import { menuFlags } from '@/navigation/menuFlags';
import { useCanUserDeleteInspections, useCanUserEditInspections } from '@/navigation/privilegeHooks';
import { DotsThreeVertical } from '@/screens/ThreeDotMenu/DotsThreeVertical';

interface HeaderMenuProps {
  screenName: string;
  /** UUID and integer id of the order or event shown. */
  uuid?: string;
  intId?: number;
  isScheduled?: boolean;
  isFuture?: boolean;
  isKnownRadon?: boolean;
}

/** The menu with the actions for the open appointment. Absent when the user may not do any of them. */
export function HeaderMenu({ screenName, uuid = '', intId = 0, ...appointment }: HeaderMenuProps) {
  const rights = { mayEdit: useCanUserEditInspections(), mayDelete: useCanUserDeleteInspections() };
  const flags = menuFlags(screenName, appointment, rights);
  return flags && <DotsThreeVertical {...flags} orderId={uuid} id={intId} screenName={screenName} />;
}
