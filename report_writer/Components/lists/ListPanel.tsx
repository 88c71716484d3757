/*
 * Draws the open panel of a list: an optional search field, the rows that match it, and an
 * optional add row. The only state kept is the typed text, which goes from the search field
 * through `filterRows` to the `FlatList` at each render. Which items are selected and where the
 * panel stands come from the owner, through `isSelected` and `layout`. A press hands the item to
 * `onPick`; the panel itself neither changes the selection nor closes. On the web the arrow keys
 * also move the focus through its parts.
 */
import { type ReactNode, useState } from 'react';
import { FlatList, type KeyDownEvent, Platform, StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { inputStyles, useFieldFocus } from '@/components/inputs/inputStyles';
import { QavInput } from '@/components/inputs/QavInput';
import { PlainText } from '@/components/text/PlainText';
import { Fonts, Theme } from '../../Assets/theme';
import { IconButton } from '../buttons/IconButton';
import { Touchable } from '../buttons/Touchable';
import { filterRows, type ItemFields, labelOf, type PanelLayout } from './listRules';

export interface PanelOptions<Item, Key extends keyof Item> extends ItemFields<Item, Key> {
  data?: readonly Item[];
  /**
   * Without it the text stays empty, and `filterRows` then returns `data` as it is.
   */
  search?: boolean;
  /** One line; the row around it takes the press. */
  renderItem?: (item: Item, isSelected: boolean) => ReactNode;
  /**
   * Takes effect only together with `AddNewButton`; with either one missing there is no add row.
   */
  showAddOption?: boolean;
  /** The add row's content. */
  AddNewButton?: () => ReactNode;
  onAddNewPress?: () => void;
}

interface ListPanelProps<Item, Key extends keyof Item> extends PanelOptions<Item, Key> {
  /**
   * Only `frame` is read here. It is laid over the absolute `panel` style and gives the place,
   * width and greatest height.
   */
  layout: PanelLayout;
  id: string;
  name: string;
  /**
   * Called up to three times for a row at each render, so it should stay cheap and free of side
   * effects.
   */
  isSelected: (item: Item) => boolean;
  onPick: (item: Item) => void;
}

/**
 * Used both by the `row` style and by `getItemLayout`, which must agree: row 10 is taken to start
 * at 460. A row of another height would make the list scroll to and draw at wrong offsets.
 */
const ROW_HEIGHT = 46;
const isWeb = Platform.OS === 'web';

/** The up and down keys walk through the search field, the rows and the add row. */
function walkByKeys(event: KeyDownEvent) {
  // Other keys give undefined and leave here, so typing, Tab and Enter keep their normal effect.
  const step = { ArrowDown: 1, ArrowUp: -1 }[event.nativeEvent.key];
  if (!step) return;
  // Otherwise the arrow would also move the caret in the search field or scroll the list.
  event.preventDefault();
  // The cast holds because the handler is attached only on the web, where the panel's View is a
  // DOM element.
  const panel = event.currentTarget as unknown as HTMLElement;
  // The matches come in document order: search field, rows, add row. Only rows that the `FlatList`
  // has mounted at this moment are among them.
  const stops = [...panel.querySelectorAll<HTMLElement>('input, [role=option], [data-testid=add-row]')];
  const at = stops.indexOf(document.activeElement as HTMLElement);
  // With 5 stops, down from 4 gives 5 % 5 = 0, the first, and up from 0 gives -1, which `at` reads
  // as the last. With the focus on no stop, `at` is -1: down gives 0, but up would give -2, the
  // last but one, hence the separate case. With no stops nothing is focused.
  stops.at(at < 0 && step < 0 ? -1 : (at + step) % stops.length)?.focus();
}

/** Mounted anew at each opening, so the search always starts empty. */
export function ListPanel<Item, Key extends keyof Item>(props: ListPanelProps<Item, Key>) {
  const { data = [], layout, isSelected, onPick, renderItem, AddNewButton } = props;
  const [text, setText] = useState('');
  // `props` is passed whole because it carries `labelField`, by which the rows are searched.
  const rows = filterRows(data, text, props);

  return (
    <View
      id={props.id}
      {...(isWeb && { tabIndex: -1, onKeyDownCapture: walkByKeys })}
      style={[styles.panel, layout.frame]}
    >
      {props.search && <ListSearch text={text} onChangeText={setText} />}
      {rows.length === 0 ? (
        <PlainText style={styles.empty}>No options available</PlainText>
      ) : (
        <FlatList
          {...(isWeb && ({ role: 'listbox' } as object))}
          aria-label={props.name}
          data={rows}
          extraData={isSelected}
          keyExtractor={(_, index) => String(index)}
          getItemLayout={(_, index) => ({ index, length: ROW_HEIGHT, offset: index * ROW_HEIGHT })}
          initialNumToRender={20}
          keyboardShouldPersistTaps="always"
          renderItem={({ item }) => (
            <Touchable
              role="option"
              aria-label={labelOf(item, props)}
              aria-selected={isSelected(item)}
              onPress={() => onPick(item)}
              style={[styles.row, isSelected(item) && styles.selected]}
            >
              {renderItem?.(item, isSelected(item)) ?? (
                <PlainText numberOfLines={1} style={styles.label}>
                  {labelOf(item, props)}
                </PlainText>
              )}
            </Touchable>
          )}
        />
      )}
      {props.showAddOption && AddNewButton && (
        <Touchable testID="add-row" onPress={props.onAddNewPress} style={[styles.row, styles.addRow]}>
          <AddNewButton />
        </Touchable>
      )}
    </View>
  );
}

interface ListSearchProps {
  text: string;
  onChangeText: (text: string) => void;
}

/**
 * Keeps no text of its own: typing and the clear mark both go through `onChangeText`, and the
 * clear mark sends '' to bring all rows back.
 */
function ListSearch({ text, onChangeText }: ListSearchProps) {
  // Kept here since the border that changes colour belongs to the View around the input, not to
  // the input.
  const focus = useFieldFocus();
  return (
    <View style={[styles.search, focus.isFocused && styles.focused]}>
      <Icon name="MaterialIcons/search" size={18} color={Theme.GREY} />
      <QavInput
        role="searchbox"
        aria-label="Search"
        value={text}
        onChangeText={onChangeText}
        placeholder="Search..."
        placeholderTextColor={Theme.LIGHT_TEXT}
        autoCorrect={false}
        // Only where no keyboard would rise over the rows.
        autoFocus={isWeb && globalThis.matchMedia?.('(pointer: fine)').matches}
        keyboardType={Platform.OS === 'android' ? 'visible-password' : 'default'}
        onFocus={focus.onFocus}
        onBlur={focus.onBlur}
        style={[inputStyles.bare, styles.searchInput]}
      />
      {text !== '' && (
        <IconButton
          icon="MaterialIcons/close"
          label="Clear search"
          size={18}
          onPress={() => onChangeText('')}
        />
      )}
    </View>
  );
}

/**
 * `addRow` follows `row` in the style array, so its height of 52 wins over 46; it lies outside the
 * `FlatList` and does not disturb the row offsets. The negative `outlineOffset` draws a row's
 * focus outline inside the row, where the panel's `overflow: 'hidden'` cannot cut it off.
 */
const styles = StyleSheet.create({
  panel: {
    position: 'absolute',
    overflow: 'hidden',
    borderWidth: 1,
    borderRadius: 8,
    borderColor: Theme.LIGHT_GREY_BORDER,
    backgroundColor: Theme.White,
    boxShadow: '0 6px 20px rgba(0, 0, 0, 0.18)',
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  row: {
    height: ROW_HEIGHT,
    paddingHorizontal: 14,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    outlineOffset: -2,
  },
  selected: { backgroundColor: Theme.LIGHT_BLUE },
  label: { flex: 1, fontSize: 16, color: Theme.BLACK },
  empty: { marginVertical: 14, fontSize: 15, textAlign: 'center', color: Theme.BLACK },
  addRow: { height: 52, borderTopWidth: 1, borderColor: Theme.LIGHT_GREY_BORDER },
  search: {
    height: 45,
    margin: 6,
    paddingLeft: 10,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    borderWidth: 1,
    borderRadius: 4,
    borderColor: Theme.LIGHT_GREY,
  },
  focused: { borderColor: Theme.SECONDARY_BLUE },
  searchInput: {
    flex: 1,
    minWidth: 0,
    alignSelf: 'stretch',
    fontFamily: Fonts.Regular,
    fontSize: 16,
    color: Theme.BLACK,
  },
});
