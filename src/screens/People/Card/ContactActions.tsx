import type { ComponentType } from 'react';
import { ActionRow } from '@/components/buttons/ActionRow';
import { Copy, Edit, EmailIcon, Mobile, SMS } from '@/components/icons/personIcons';
import { Sheet } from '@/components/overlays/Sheet';
import { dialledPhone, openContactLink } from '@/foundation/format/phones';
import { tellIfNotOpened } from '@/foundation/tellIfNotOpened';
import { type ContactKind, tellMissing } from '@/people/tellMissing';
import { clipboard } from '@/platform/clipboard';
import { links } from '@/platform/links';

interface Action {
  label: string;
  icon: ComponentType;
  /** Without a value it says what is missing. */
  run: (value?: string | null) => void;
}

const action = (
  label: string,
  icon: ComponentType,
  kind: ContactKind,
  run: (value: string) => void,
): Action => ({
  label,
  icon,
  run: (value) => (value ? run(value) : tellMissing(kind)),
});

export const call = action('Call', Mobile, 'phone', (phone) => openContactLink('tel', dialledPhone(phone)));
export const text = action('Text', SMS, 'phone', (phone) => openContactLink('sms', dialledPhone(phone)));
export const email = action('Email', EmailIcon, 'email', (address) => openContactLink('mailto', address));
const directions = action('Get Directions', Mobile, 'address', (address) =>
  tellIfNotOpened('Get Directions', links.address(address)),
);

const kinds = {
  phone: { actions: [call, text], copyLabel: 'Copy Phone Number' },
  email: { actions: [email], copyLabel: 'Copy email address' },
  address: { actions: [directions], copyLabel: 'Copy Address' },
};

export interface ContactValue {
  kind: ContactKind;
  label: string;
  value: string;
}

/** Tells whether the value is on the clipboard now. An empty one leaves the clipboard alone. */
export const copyText = async (value?: string | null): Promise<boolean> =>
  value
    ? clipboard.write(value).then(
        () => true,
        () => false,
      )
    : false;

interface ContactActionsProps {
  contact: ContactValue;
  onClose: () => void;
  onCopy: (value: string) => void;
  onEdit: () => void;
}

/** The sheet of what can be done with a phone number, an e-mail address or a postal address. */
export function ContactActions({
  contact: { kind, label, value },
  onClose,
  onCopy,
  onEdit,
}: ContactActionsProps) {
  const { actions, copyLabel } = kinds[kind];
  const rows = [
    ...actions,
    action(copyLabel, Copy, kind, onCopy),
    { label: 'Edit', icon: Edit, run: () => onEdit() },
  ];
  return (
    <Sheet title={label} isOpen onClose={onClose} share={0.3} fits="atLeast">
      {rows.map(({ run, ...row }) => (
        <ActionRow
          {...row}
          key={row.label}
          onPress={() => {
            onClose();
            run(value);
          }}
        />
      ))}
    </Sheet>
  );
}
