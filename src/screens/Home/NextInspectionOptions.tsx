import { useState } from 'react';
import { SmallButton } from '@/components/buttons/SmallButton';
import { loadable } from '@/components/display/loadable';
import { Icon } from '@/components/icons/Icon';
import { siteColors } from '@/styles/appColors';
import type { NextInspectionMenuProps } from './NextInspectionMenu';

const NextInspectionMenu = loadable(() => import('./NextInspectionMenu'), 'NextInspectionMenu', {
  isSheet: true,
});

/** The three dots on an inspection's card, with what they open. */
export function NextInspectionOptions(props: Pick<NextInspectionMenuProps, 'inspectionDetail' | 'onUse'>) {
  const [isOpen, setOpen] = useState(false);
  // mounted at the first press: a list of cards would otherwise hold a menu for each
  const [isUsed, setUsed] = useState(false);
  const open = () => {
    setUsed(true);
    setOpen(true);
  };
  return (
    <>
      <SmallButton
        aria-label="Inspection options"
        hitSlop={besideDirections}
        onPress={open}
        style={({ pressed }) => pressed && faded}
      >
        <Icon name="Entypo/dots-three-vertical" color={siteColors.darkGrey} />
      </SmallButton>
      {isUsed && <NextInspectionMenu {...props} isOpen={isOpen} onClose={() => setOpen(false)} />}
    </>
  );
}

const besideDirections = { left: 6 };
const faded = { opacity: 0.5 };
