import { Pressable } from 'react-native';
import { Icon } from '@/components/Icon';
import { DEFAULT_ICON_HIT_SLOP } from '@/foundation/appConstants';
import { notices } from '@/platform/notices';
import { siteColors } from '@/styles/appColors';
import type { MenuFlags } from './menuItems';

export interface DotsThreeVerticalProps extends MenuFlags {
  /** UUID of the order, or of the event on event screens. */
  orderId: string;
  /** The integer id of the same. */
  id: number;
  screenName: string;
}

/** The three dots in the header of an appointment. */
export const DotsThreeVertical = (_: DotsThreeVerticalProps) => (
  <Pressable
    role="button"
    aria-label="More actions"
    hitSlop={DEFAULT_ICON_HIT_SLOP}
    onPress={() => notices.alert('Not there yet', 'This menu comes with a later version of the app.')}
  >
    <Icon name="Entypo/dots-three-vertical" size={24} color={siteColors.white} />
  </Pressable>
);
