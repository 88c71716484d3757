/*
 * Draws a menu with one row per `Option`, keyed by its text, so the texts within a sheet must
 * differ.
 */
import type { IconName } from '@/styles/glyphs';
import { MenuRow } from '../actions/MenuRow';
import { MenuSheet } from '../actions/MenuSheet';

export type Option = [icon: IconName, text: string, choose: () => void, color?: string];

/** A row closes the sheet and then acts. */
export const OptionSheet = ({ options, onClose }: { options: Option[]; onClose: () => void }) => (
  <MenuSheet title="Options" onClose={onClose}>
    {options.map(([icon, text, choose, color]) => (
      <MenuRow
        key={text}
        icon={icon}
        text={text}
        color={color}
        onPress={() => {
          // The owner may clear its state here, so `choose` must already hold the values it needs.
          onClose();
          choose();
        }}
      />
    ))}
  </MenuSheet>
);
