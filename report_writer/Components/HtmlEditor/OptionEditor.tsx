/*
 * Edits the list of options of a dropdown in a sheet: rows can be added, retyped, dragged and
 * deleted. The order and the set of rows are state, while typed text is collected in a ref by row
 * key and joined with the rows only on saving or when a delete question needs it. Hidden options
 * stay among the rows but are left out of the drawn list. Nothing reaches the caller before SAVE.
 */
import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useAskBeforeLoss } from '@/components/hooks/useAskBeforeLoss';
import { Icon } from '@/components/icons/Icon';
import { QavInput, type QavInputProps } from '@/components/inputs/QavInput';
import { notices } from '@/platform/notices';
import { Fonts, Theme } from '../../Assets/theme';
import { isHiddenOption, NO_SELECTION } from '../../document/inlineFields/dropdowns';
import { PlainColorButton } from '../buttons/buttons';
import { IconButton } from '../buttons/IconButton';
import { LinkButton } from '../buttons/LinkButton';
import { ScrollingDragList } from '../DragList';
import { CustomModalSmall } from '../modals/CustomModal';
import { VARIANTS, type Variant } from './variants';

interface Row {
  /**
   * Stays with the row when it moves. Typed text is stored under it, so an index into the current
   * order would not do.
   */
  key: string;
  /** The text with which the row was made; what is typed afterwards is in `typed`. */
  text: string;
  isNew?: boolean;
}

interface OptionEditorProps {
  /** Hidden ones too: they are not drawn, and go back in their places. */
  options: readonly string[] | undefined;
  variant?: Variant;
  /** The sheet does not close itself. */
  onSave(options: string[]): void;
  onClose(): void;
}

/**
 * Judged by the starting text, so a row does not vanish while the user types.
 */
const isShown = (row: Row) => !isHiddenOption(row.text);

/** It has no `value` and keeps its own text, so that typing draws nothing else. */
const CustomTextInput = (props: QavInputProps) => (
  <QavInput {...props} style={[styles.input, props.editable === false && styles.fixed]} />
);

/** Mount it while it is shown. */
export function OptionEditorSheet({
  options = [],
  variant = VARIANTS.card,
  onSave,
  onClose,
}: OptionEditorProps) {
  // Kept as the state at opening, because the comparison below is by identity. A missing text
  // becomes the empty text.
  const [opened] = useState(() =>
    options.map((text, index): Row => ({ key: String(index), text: text ?? '' })),
  );
  const [rows, setRows] = useState(opened);
  const [hasTyped, setHasTyped] = useState(false);
  // Any add, move or delete makes a new array and counts as a change, even if a second move
  // restores the old order.
  const { closeAfterAsking } = useAskBeforeLoss(hasTyped || rows !== opened);
  const [showsEnd, setShowsEnd] = useState(false);
  const typed = useRef(new Map<string, string>());
  // Starts after the keys given at opening: three options have keys 0 to 2, so the first new row
  // gets 3. Keys are not reused after a delete, so a new row cannot pick up the typed text of a
  // deleted one.
  const nextKey = useRef(options.length);
  const shown = rows.filter(isShown);
  // An emptied field is stored as the empty text and still wins over the starting text, since `??`
  // falls back only when nothing was typed.
  const textOf = (row: Row) => typed.current.get(row.key) ?? row.text;
  // Counts from 1 among the drawn rows, so hidden options leave no gaps in the numbers.
  const nameOf = (row: Row) => `option ${shown.indexOf(row) + 1}`;

  const add = () => {
    const key = String(nextKey.current);
    nextKey.current += 1;
    setRows([...rows, { key, text: '', isNew: true }]);
    setShowsEnd(true);
  };
  const reorder = (keys: string[]) => {
    // `keys` holds the drawn rows in their new order. Hidden rows keep their index and the others
    // are filled in one by one: with A, hidden, B, C and the keys of C, A, B, the result is C,
    // hidden, A, B.
    const moved = keys.flatMap((key) => shown.filter((row) => row.key === key));
    setRows(rows.map((row) => (isShown(row) && moved.shift()) || row));
  };
  const askToDelete = (row: Row) =>
    notices.alert('Delete Item', `Are you sure you want to delete (${textOf(row)})?`, [
      { text: 'Cancel', style: 'cancel' },
      {
        text: 'Delete',
        style: 'destructive',
        onPress() {
          // Works on the rows as they are when the question is answered. Comparing objects is
          // enough, because moving a row keeps the same object.
          setRows((all) => all.filter((other) => other !== row));
          // Lets the next added row switch this from false to true again.
          setShowsEnd(false);
        },
      },
    ]);
  // Takes hidden rows along in their places. Where the variant drops blank options, those with
  // nothing but spaces go; the others are saved untrimmed.
  const save = () => onSave(rows.map(textOf).filter((text) => !variant.dropsBlankOptions || text.trim()));

  return (
    <CustomModalSmall
      isVisible
      title="Edit dropdown options"
      isBottomSheet={variant.isBottomSheet}
      onClose={() => closeAfterAsking(onClose)}
      footer={
        <>
          <LinkButton name="Add option" onPress={add} />
          <View style={styles.footer}>
            <PlainColorButton name="SAVE" onItemClick={save} />
          </View>
        </>
      }
    >
      <ScrollingDragList
        items={shown}
        keyOf={(row) => row.key}
        nameOf={nameOf}
        onReorder={reorder}
        showsEnd={showsEnd}
        header={
          variant.hasFixedRow && (
            <View style={styles.row}>
              <Icon name="MaterialIcons/drag-indicator" color={Theme.LIGHT_GREY} style={styles.mark} />
              <CustomTextInput aria-label="No selection" editable={false} defaultValue={NO_SELECTION} />
              <View style={styles.delete} />
            </View>
          )
        }
        renderItem={(row, handle) => (
          <View style={styles.row}>
            {handle}
            <CustomTextInput
              aria-label={`Text of ${nameOf(row)}`}
              defaultValue={row.text}
              autoFocus={row.isNew}
              maxLength={variant.maxOptionLength}
              onChangeText={(text) => {
                // Writing to the ref draws nothing, and `setHasTyped` changes the state only at
                // the first key.
                typed.current.set(row.key, text);
                setHasTyped(true);
              }}
            />
            <IconButton
              icon="MaterialIcons/delete"
              label={`Delete ${nameOf(row)}`}
              color={Theme.ERROR_RED}
              onPress={() => askToDelete(row)}
              style={[styles.delete, styles.round]}
            />
          </View>
        )}
      />
    </CustomModalSmall>
  );
}

/**
 * `delete` is also the width of the empty view in the fixed row, which keeps its field in line
 * with those of the rows below.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingVertical: 5,
    paddingLeft: 4,
    paddingRight: 16,
    backgroundColor: Theme.White,
  },
  mark: { marginHorizontal: 10 },
  input: {
    flex: 1,
    minWidth: 0,
    height: 44,
    paddingHorizontal: 12,
    borderWidth: 1,
    borderRadius: 3,
    borderColor: Theme.GREY,
    fontFamily: Fonts.Regular,
    fontSize: 16,
    color: Theme.BLACK,
  },
  fixed: { borderColor: Theme.LIGHT_GREY, backgroundColor: Theme.BG_GREY, color: Theme.DISABLED },
  delete: { width: 44, marginLeft: 10 },
  round: { backgroundColor: Theme.ICON_BACKGROUND_GREY },
  footer: { borderTopWidth: 1, borderColor: Theme.LIGHT_GREY_BORDER },
});
