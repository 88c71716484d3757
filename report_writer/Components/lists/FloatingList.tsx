/*
 * Draws a field that opens a floating panel of rows, and leaves the meaning of a choice to its
 * caller. A press sets `isOpen`, the anchor hook then supplies the field's position, `placePanel`
 * turns that into a layout, and the panel appears once a layout exists. Picks travel back from the
 * panel through `closesOn` and `onPick`. The selection is not stored here: `isSelected` is asked
 * again on each render.
 */
import { type ReactNode, useId, useState } from 'react';
import { Platform, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { Overlay } from '@/components/overlays/Overlay';
import { PlainText } from '@/components/text/PlainText';
import { isTabletSize } from '@/platform/device/tablet';
import { Theme } from '../../Assets/theme';
import { Touchable } from '../buttons/Touchable';
import { Backdrop } from '../modals/Backdrop';
import { useCountAsOpenSheet } from '../modals/openSheets';
import { useAnchor } from '../modals/useAnchor';
import { useInsets } from '../page/useInsets';
import { ListPanel, type PanelOptions } from './ListPanel';
import { labelOf, placePanel } from './listRules';

/**
 * Shared by the dropdowns built on this field. The options of the panel are included because they
 * are passed through to it unchanged.
 */
export interface ListOptions<Item, Key extends keyof Item> extends PanelOptions<Item, Key> {
  placeholder?: string;
  /** What screen readers call the field; without it, the placeholder. */
  'aria-label'?: string;
  disable?: boolean;
  /** Of the field. */
  style?: StyleProp<ViewStyle>;
}

interface FloatingListProps<Item, Key extends keyof Item> extends ListOptions<Item, Key> {
  /** The field holds a text input, so only its arrow opens the panel. */
  holdsInput?: boolean;
  /**
   * Decides which labels are read out with the field's name, and is passed on to the panel with
   * the other props.
   */
  isSelected: (item: Item) => boolean;
  /**
   * Asked for each pick. A single choice answers true every time; a list of several choices can
   * answer false to stay open.
   */
  closesOn: (item: Item) => boolean;
  /** The add row leaves the panel open. */
  staysOpenOnAdd?: boolean;
  onPick: (item: Item) => void;
  /** What the field shows in place of the placeholder. What has `pointerEvents` none lets a press through. */
  children?: ReactNode;
}

/** A field, and the panel of rows that floats beside it. Every dropdown of the report writer is one of these. */
export function FloatingList<Item, Key extends keyof Item>(props: FloatingListProps<Item, Key>) {
  const { data = [], holdsInput = false, disable = false, placeholder = 'Select item' } = props;
  const [isOpen, setOpen] = useState(false);
  // The ref and `onLayout` must both sit on the field's outer view, since the panel is placed from
  // its box.
  const { ref: fieldRef, onLayout, box, window, keyboardHeight } = useAnchor(isOpen);
  const panelId = useId();
  const insets = useInsets();
  // Has to follow `isOpen`, so that the panel is counted as an open sheet only while it is open.
  useCountAsOpenSheet(isOpen);

  const close = () => setOpen(false);

  // An empty `aria-label` falls back to the placeholder too.
  const name = props['aria-label'] || placeholder;
  // Read out after the name, because the visible text is hidden from screen readers or drawn by
  // the caller. With two chosen items labelled Roof and Attic, a field named Areas is read as
  // "Areas: Roof, Attic".
  const chosen = data
    .filter(props.isSelected)
    .map((item) => labelOf(item, props))
    .join(', ');
  // iOS is tested first, so there the search box makes no difference: 400 either way. Elsewhere it
  // is 310 with search and 300 without.
  const roomWanted = Platform.OS === 'ios' ? 400 : props.search ? 310 : 300;
  // Nothing is placed before the field has been measured. The panel is drawn from `layout` and not
  // from `isOpen`, so this relies on the hook giving no box while the list is closed.
  const layout =
    box &&
    placePanel({
      field: box,
      window,
      insetTop: insets.top,
      keyboardHeight,
      isTablet: isTabletSize(window),
      roomWanted,
      maxHeight: 340,
    });

  return (
    <View
      ref={fieldRef}
      onLayout={onLayout}
      collapsable={false}
      style={[styles.field, disable && styles.disabled, props.style, isOpen && styles.open]}
    >
      {/* Behind the chips and not around them: they hold buttons and inputs of their own. */}
      <Touchable
        role="combobox"
        aria-label={chosen ? `${name}: ${chosen}` : name}
        aria-expanded={isOpen}
        {...(isOpen && { 'aria-controls': panelId })}
        disabled={disable}
        onPress={() => setOpen(true)}
        style={[styles.opener, !holdsInput && styles.wholeField]}
      >
        <Icon
          name={isOpen ? 'MaterialIcons/arrow-drop-up' : 'MaterialIcons/arrow-drop-down'}
          color={disable ? Theme.grey_2 : Theme.BLACK}
        />
      </Touchable>
      <View style={styles.content}>
        {props.children || (
          <PlainText
            aria-hidden
            numberOfLines={1}
            style={[styles.placeholder, disable && { color: Theme.grey_2 }]}
          >
            {placeholder}
          </PlainText>
        )}
      </View>
      {layout && (
        <Overlay visible onBack={close} aria-label={name}>
          <Backdrop color={layout.isFull ? 'rgba(0, 0, 0, 0.1)' : undefined} onPress={close} />
          <ListPanel
            {...props}
            id={panelId}
            name={name}
            layout={layout}
            onPick={(item) => {
              // Closing comes before the callback, so whatever `onPick` opens or changes starts
              // with this panel already told to close. These handlers follow the spread props;
              // placed before them, the caller's own `onPick` would replace this one and the panel
              // would not close.
              if (props.closesOn(item)) close();
              props.onPick(item);
            }}
            onAddNewPress={() => {
              // Without `staysOpenOnAdd` the panel closes first, which suits an add row that leads
              // to a dialog. `Dropdown` sets it and keeps the panel open.
              if (!props.staysOpenOnAdd) close();
              props.onAddNewPress?.();
            }}
          />
        </Overlay>
      )}
    </View>
  );
}

/**
 * Used twice: as the field's right padding and as the opener's least width. The content therefore
 * ends where the arrow's area begins.
 */
const CARET = 40;

/**
 * The opener is laid over the field's edges and drawn before the content, which is `box-none`, so
 * presses on empty space fall through to it. `wholeField` stretches it to the left edge; without
 * that it covers only the arrow, leaving a text input free to take presses.
 */
const styles = StyleSheet.create({
  field: {
    minHeight: 45,
    paddingRight: CARET,
    flexDirection: 'row',
    alignItems: 'center',
    borderWidth: 1,
    borderRadius: 4,
    borderColor: Theme.TextInputOutline_GREY,
    backgroundColor: Theme.White,
  },
  open: { borderColor: Theme.SECONDARY_BLUE },
  disabled: { borderColor: Theme.LIGHT_GREY, backgroundColor: Theme.BG_GREY },
  opener: {
    position: 'absolute',
    top: 0,
    right: 0,
    bottom: 0,
    minWidth: CARET,
    paddingRight: 8,
    alignItems: 'flex-end',
    justifyContent: 'center',
  },
  wholeField: { left: 0 },
  content: {
    flex: 1,
    paddingLeft: 12,
    paddingVertical: 6,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: 6,
    pointerEvents: 'box-none',
  },
  placeholder: { flex: 1, fontSize: 16, color: Theme.LIGHT_TEXT, pointerEvents: 'none' },
});
