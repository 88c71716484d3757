/*
 * Draws two rows of formatting controls and turns each press into an `Order` for the parent. The
 * action buttons mirror `active`, which comes from outside, so a press does not light them by
 * itself. The size and colour pickers instead remember their own last pick. All three groups are
 * built from `Cell`, and `Strip` lets the actions and the colours scroll sideways when they do not
 * fit.
 */
import { Fragment, memo, type ReactNode, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { PlainText } from '@/components/text/PlainText';
import type { IconName } from '@/styles/glyphs';
import { Fonts, Theme } from '../../Assets/theme';
import { Touchable } from '../buttons/Touchable';
import type { Action, Order } from './messages';

/**
 * `endsGroup` draws a rule after the cell. `isStep` marks an action that is done once and has no
 * on or off state, so its cell must not be announced as a toggle.
 */
const ACTIONS: { action: Action; name: string; icon?: IconName; endsGroup?: true; isStep?: true }[] = [
  { action: 'bold', name: 'Bold', icon: 'MaterialIcons/format-bold' },
  { action: 'italic', name: 'Italic', icon: 'MaterialIcons/format-italic' },
  { action: 'underline', name: 'Underline', icon: 'MaterialIcons/format-underlined', endsGroup: true },
  { action: 'bullets', name: 'Bulleted list', icon: 'MaterialIcons/format-list-bulleted' },
  { action: 'numbers', name: 'Numbered list', icon: 'MaterialIcons/format-list-numbered', endsGroup: true },
  { action: 'undo', name: 'Undo', icon: 'MaterialIcons/undo', isStep: true },
  { action: 'redo', name: 'Redo', icon: 'MaterialIcons/redo', isStep: true },
  { action: 'heading', name: 'Heading' },
];

/** `level` is on the scale of `<font size>`. */
const SIZES = [
  { name: 'Small', fontSize: 12, level: '3' },
  { name: 'Medium', fontSize: 16, level: '4' },
  { name: 'Large', fontSize: 20, level: '5' },
];

/**
 * The keys are the names for screen readers and the React keys. The values are what the order
 * carries and what the last pick is compared with, so two names with one value would both show as
 * picked.
 */
const COLORS = {
  Black: '#000000',
  Red: '#FF0000',
  'Dark blue': '#00008B',
  Blue: '#0000FF',
  Cyan: '#00FFFF',
  'Lime green': '#00FF00',
  Purple: '#800080',
  Magenta: '#FF00FF',
  Pink: '#FFC0CB',
  Orange: '#FFA500',
  Brown: '#A52A2A',
  Maroon: '#800000',
  'Light blue': '#ADD8E6',
  Silver: '#C0C0C0',
  Yellow: '#FFFF00',
};

/**
 * Leaves 4 on either side of the 28 wide square. `widthInStrip` may stretch or shrink it for the
 * colours.
 */
const CELL_WIDTH = 36;

interface CellProps {
  name: string;
  /** Left out for a cell that is no toggle. */
  isOn?: boolean;
  /**
   * Whether the square behind the content has a background. The colour cells go without, so that
   * only the chip shows.
   */
  hasTile?: boolean;
  width?: number;
  onPress(): void;
  children?: ReactNode;
}

/**
 * With `isOn` undefined the tile looks like one that is off, and `aria-pressed` is left undefined
 * too.
 */
const Cell = ({ name, isOn, hasTile = true, width = CELL_WIDTH, onPress, children }: CellProps) => (
  <Touchable aria-label={name} aria-pressed={isOn} onPress={onPress} style={[styles.cell, { width }]}>
    <View style={[styles.square, hasTile && (isOn ? styles.on : styles.off)]}>{children}</View>
  </Touchable>
);

/**
 * `onWidth` gets the visible width of the scroll view, not that of its content, at each layout.
 * The setting for taps lets a press reach its cell while the keyboard is up, where the first tap
 * would otherwise just close the keyboard.
 */
const Strip = ({ children, onWidth }: { children: ReactNode; onWidth?(width: number): void }) => (
  <ScrollView
    horizontal
    onLayout={({ nativeEvent }) => onWidth?.(nativeEvent.layout.width)}
    showsHorizontalScrollIndicator={false}
    keyboardShouldPersistTaps="always"
    contentContainerStyle={styles.strip}
  >
    {children}
  </ScrollView>
);

const Rule = () => <View style={styles.rule} />;

/**
 * Both pickers hand on plain strings, such as '5' for a size or '#FF0000' for a colour.
 */
type Pick = { onSelectItem(value: string): void };

/** It shows the last pick, not the size at the caret. */
function SelectFontSize({ onSelectItem }: Pick) {
  // Small shows as picked from the start, though no order has been sent for it.
  const [current, setCurrent] = useState('3');
  return SIZES.map(({ name, fontSize, level }) => (
    <Cell
      key={name}
      name={name}
      isOn={level === current}
      onPress={() => {
        setCurrent(level);
        onSelectItem(level);
      }}
    >
      <PlainText style={[styles.letter, { fontSize, color: level === current ? Theme.White : Theme.BLACK }]}>
        {name[0]}
      </PlainText>
    </Cell>
  ));
}

const ColorChip = ({ color, size }: { color: string; size: number }) => (
  <View style={{ width: size, height: size, borderRadius: 2, backgroundColor: color }} />
);

/**
 * When the strip is too narrow for all `count` cells, the last visible one is cut in half, as a sign that there are
 * more.
 */
function widthInStrip(strip: number, count: number): number {
  // The strip is 0 until its first layout has been measured. The full width then holds the place,
  // which also avoids cells of no width.
  if (strip === 0 || strip >= count * CELL_WIDTH) return CELL_WIDTH;
  // Picks the number of whole cells plus a half that comes closest to the usual width. A strip of
  // 200 holds 5.56 cells, which becomes 5.5, so each is 36.4 wide; a strip of 230 holds 6.39,
  // which becomes 6.5 cells of 35.4.
  return strip / (Math.round(strip / CELL_WIDTH - 0.5) + 0.5);
}

/** It shows the last pick, not the colour at the caret. */
function SelectColor({ onSelectItem }: Pick) {
  const [current, setCurrent] = useState(COLORS.Black);
  const [strip, setStrip] = useState(0);
  const colors = Object.entries(COLORS);
  const width = widthInStrip(strip, colors.length);
  return (
    <Strip onWidth={setStrip}>
      {colors.map(([name, color]) => (
        <Cell
          key={name}
          name={name}
          hasTile={false}
          width={width}
          isOn={color === current}
          onPress={() => {
            setCurrent(color);
            onSelectItem(color);
          }}
        >
          <ColorChip color={color} size={color === current ? 22 : 18} />
        </Cell>
      ))}
    </Strip>
  );
}

interface ToolbarProps {
  /** The actions that hold at the caret. */
  active: Action[];
  /**
   * Gets the presses of all three groups: Bold gives `{ type: 'action', action: 'bold' }`, Large
   * gives `{ type: 'size', value: '5' }`.
   */
  onOrder(order: Order): void;
  /** At the end of the second row. */
  bulb?: ReactNode;
}

/**
 * `memo` compares the props by identity, so it saves a redraw only while the parent passes the
 * same `active` array, `onOrder` function and `bulb` element.
 */
export const Toolbar = memo(({ active, onOrder, bulb }: ToolbarProps) => (
  <View role="toolbar" aria-label="Formatting">
    <View style={styles.row}>
      <Strip>
        {ACTIONS.map(({ action, name, icon, endsGroup, isStep }) => {
          const isOn = active.includes(action);
          return (
            <Fragment key={action}>
              <Cell
                name={name}
                isOn={isStep ? undefined : isOn}
                hasTile={Boolean(icon) || isOn}
                onPress={() => onOrder({ type: 'action', action })}
              >
                {icon && <Icon name={icon} size={20} color={isOn ? Theme.White : Theme.PRIMARY_GREY} />}
              </Cell>
              {endsGroup && <Rule />}
            </Fragment>
          );
        })}
      </Strip>
    </View>
    <View style={styles.row}>
      <SelectFontSize onSelectItem={(value) => onOrder({ type: 'size', value })} />
      <Rule />
      <SelectColor onSelectItem={(value) => onOrder({ type: 'color', value })} />
      {bulb ? <Rule /> : null}
      {bulb}
    </View>
  </View>
));

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 8,
    borderBottomWidth: 1,
    borderColor: Theme.LIGHT_GREY_BORDER,
  },
  strip: { alignItems: 'center' },
  cell: { height: 44, alignItems: 'center', justifyContent: 'center' },
  square: { width: 28, height: 28, borderRadius: 3, alignItems: 'center', justifyContent: 'center' },
  on: { backgroundColor: Theme.SECONDARY_BLUE },
  off: { backgroundColor: Theme.BUTTON_BACKGROUND_FAINT },
  letter: { fontFamily: Fonts.SemiBold },
  rule: { width: 1, height: 27, marginHorizontal: 5, backgroundColor: Theme.GREY },
});
