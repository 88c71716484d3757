/*
 * Draws a menu for one category or line out of a fixed table of rows and the `options` that the
 * caller passes. `rowsOf` sets order, text and icon; `options` decides which rows appear, which of
 * them are switches and which are refused. Each tap goes through `choose` inside `draw`, apart
 * from one row that just closes the sheet.
 */
import { Fragment } from 'react';
import { StyleSheet } from 'react-native';
import { notices } from '@/platform/notices';
import type { IconName } from '@/styles/glyphs';
import { Theme } from '../../Assets/theme';
import type { OptionName, Options } from '../../document/categories/optionsFor';
import { Divider } from '../display/dividers';
import { Toggle } from '../inputs/Toggle';
import { MenuRow } from './MenuRow';
import { MenuSheet } from './MenuSheet';

/**
 * The option, its text and its icon. The option is also the key into `options` and the React key.
 */
type Row = [OptionName, string, IconName];

/** From top to bottom, in groups with a divider between them. */
const rowsOf = (isLine: boolean): Row[][] => [
  [
    ['rename', isLine ? 'Edit line name' : 'Edit category name', 'MaterialCommunityIcons/pencil-outline'],
    ['duplicate', isLine ? 'Duplicate line' : 'Duplicate category', 'Ionicons/duplicate-outline'],
  ],
  [
    isLine
      ? ['complete', 'Mark line complete', 'MaterialCommunityIcons/check']
      : ['complete', 'Mark all lines complete', 'MaterialCommunityIcons/check-all'],
    ['reorder', 'Reorder Lines', 'Ionicons/swap-vertical'],
  ],
  [
    ['print', 'Print in report', 'Ionicons/print-outline'],
    ['color', 'Assign color', 'MaterialIcons/color-lens'],
    ['delete', 'Delete', 'MaterialIcons/delete'],
  ],
];

const SWITCH_ON = '#5D9475';

interface OptionSheetProps {
  /** Of the category or line. */
  name: string;
  isLine: boolean;
  /**
   * An option without an entry has no row. An entry without a `value` is a plain row, and one with
   * a `refusal` is shown but answers with that text.
   */
  options: Options;
  /** `value` is a switch's new position. */
  onChoose: (option: OptionName, value: boolean) => void;
  onClose: () => void;
}

/** The option sheet of a category or line. It only reports the choice. */
export function AddDuplicateLineModal({ name, isLine, options, onChoose, onClose }: OptionSheetProps) {
  // Groups left empty are dropped, or their divider would stand with nothing below it. Without
  // print, color and delete, two groups and one divider remain.
  const groups = rowsOf(isLine)
    .map((rows) => rows.filter(([option]) => options[option]))
    .filter((rows) => rows.length > 0);

  const draw = ([option, text, icon]: Row) => {
    const { value, refusal } = options[option] || {};
    // A switch that is on reports false. A plain row has no value, so it reports true.
    const choose = () => (refusal ? notices.toast(refusal, 'short') : onChoose(option, !value));
    // Tests for `undefined` because false is a switch that is off, not a plain row.
    if (value === undefined) {
      const color = option === 'delete' ? Theme.ERROR_RED : undefined;
      return <MenuRow key={option} icon={icon} text={text} color={color} onPress={choose} />;
    }
    // Only the toggle changes the value. A tap beside it does nothing, except on a line's
    // "complete" row, where it closes the sheet.
    return (
      <MenuRow
        key={option}
        icon={icon}
        text={text}
        onPress={isLine && option === 'complete' ? onClose : undefined}
      >
        <Toggle label={text} value={value} color={SWITCH_ON} onValueChange={choose} />
      </MenuRow>
    );
  };

  return (
    <MenuSheet title={name} onClose={onClose}>
      {groups.map((rows, index) => (
        <Fragment key={rows[0]?.[0]}>
          {index > 0 && <Divider customStyle={styles.divider} />}
          {rows.map(draw)}
        </Fragment>
      ))}
    </MenuSheet>
  );
}

const styles = StyleSheet.create({
  divider: { marginVertical: 4, marginHorizontal: 16 },
});
