/*
 * Draws a single table cell by looking up a component for its kind. Tick cells read and store
 * their value through the form's context, while notes and titles show what the cell itself holds.
 * A kind without a component is drawn as a readable description of the cell.
 */
import { type ComponentType, useState } from 'react';
import { StyleSheet } from 'react-native';
import { PlainText } from '@/components/text/PlainText';
import { notices } from '@/platform/notices';
import { Fonts, Theme } from '../../Assets/theme';
import { CheckBox } from '../../Components/inputs/CheckBox';
import { CustomPopover } from '../../Components/modals/CustomPopover';
import { CellKinds, isCellTicked, kindOf, type PlacedCell } from '../../document/forms/table';
import { useValue } from './formContext';

type CellProps = Pick<PlacedCell, 'cell' | 'name'>;

function NoteCell({ cell }: CellProps) {
  const [isOpen, setOpen] = useState(false);
  return (
    <CustomPopover
      title={cell.title ?? ''}
      message={cell.onHove ?? ''}
      isVisible={isOpen}
      onPress={() => setOpen(true)}
      onClose={() => setOpen(false)}
    />
  );
}

function CheckCell({ cell, name }: CellProps) {
  const [value, store] = useValue(cell);
  // Not `Boolean(value)`: a cell that holds the text '0' is unticked and stores true on its first
  // click, though `Boolean('0')` is true.
  const isTicked = isCellTicked(value);
  return (
    <CheckBox
      aria-label={name}
      checked={isTicked || Number(cell.val) === 1}
      onItemClick={() => store(!isTicked)}
      customStyle={styles.check}
    />
  );
}

function UnknownCell({ cell }: CellProps) {
  // `join` writes a missing part as nothing, so row 2, column 1, type 9 without a title reads
  // "2-1-9-".
  const text = [cell.row, cell.col, cell.type, cell.title].join('-');
  return (
    <PlainText onPress={() => notices.alert(`Hi you have pressed ${text}`)} style={styles.unknown}>
      {text}
    </PlainText>
  );
}

/**
 * Made once for the module, so a cell keeps its component type, and with it its state, from one
 * render to the next.
 */
const CELLS: Record<number, ComponentType<CellProps>> = {
  // Needs its entry although it draws nothing; without one, a blank cell would be drawn as an
  // unknown one.
  [CellKinds.Blank]: () => null,
  [CellKinds.Note]: NoteCell,
  [CellKinds.GroupTitle]: ({ cell }) => <PlainText style={styles.group}>{cell.title}</PlainText>,
  [CellKinds.ColumnTitle]: ({ cell }) => <PlainText style={styles.column}>{cell.title}</PlainText>,
  [CellKinds.Check]: CheckCell,
};

export function PDFTableElement(props: CellProps) {
  const Cell = CELLS[kindOf(props.cell)] ?? UnknownCell;
  return <Cell {...props} />;
}

const styles = StyleSheet.create({
  check: { flex: 1, minHeight: 0, justifyContent: 'center' },
  group: { fontFamily: Fonts.Bold, fontSize: 14, textAlign: 'center', color: '#7E7E7E' },
  column: {
    width: 91,
    alignSelf: 'center',
    fontFamily: Fonts.Black,
    fontSize: 14,
    textAlign: 'center',
    color: Theme.BLACK,
  },
  unknown: { fontSize: 15, textAlign: 'center', color: Theme.DISABLED },
});
