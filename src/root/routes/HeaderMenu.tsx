import { useState } from 'react';
import { SmallButton } from '@/components/buttons/SmallButton';
import { loadable } from '@/components/display/loadable';
import { Icon } from '@/components/icons/Icon';
import { menuFlags } from '@/navigation/menuFlags';
import { useCanUserDeleteInspections, useCanUserEditInspections } from '@/navigation/privilegeHooks';
import { siteColors } from '@/styles/appColors';

const AppointmentMenu = loadable(() => import('@/screens/ThreeDotMenu/AppointmentMenu'), 'AppointmentMenu', {
  isSheet: true,
});

interface HeaderMenuProps {
  screenName: string;
  /** UUID and integer id of the order or event shown. */
  uuid?: string;
  intId?: number;
  isScheduled?: boolean;
  isFuture?: boolean;
  isKnownRadon?: boolean;
}

/** The three dots in the header of an appointment. Absent when the user may not do anything with it. */
export function HeaderMenu({ screenName, uuid = '', intId = 0, ...appointment }: HeaderMenuProps) {
  const [isOpen, setOpen] = useState(false);
  const rights = { mayEdit: useCanUserEditInspections(), mayDelete: useCanUserDeleteInspections() };
  const flags = menuFlags(screenName, appointment, rights);
  if (!flags) return null;
  return (
    <>
      <SmallButton
        aria-label="More actions"
        onPress={() => setOpen(true)}
        style={({ pressed }) => pressed && { opacity: 0.5 }}
      >
        <Icon name="Entypo/dots-three-vertical" size={24} color={siteColors.white} />
      </SmallButton>
      <AppointmentMenu
        {...flags}
        orderId={uuid}
        id={intId}
        screenName={screenName}
        isOpen={isOpen}
        onClose={() => setOpen(false)}
      />
    </>
  );
}
