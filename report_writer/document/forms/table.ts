import type { PDFElementSpec } from '../types';
import { childrenOf } from './elements';

/** The merge id of the one table layout that is known. */
export const DRAWN_TABLE = 'table_v1';

export const CellKinds = { Blank: 0, Note: 1, GroupTitle: 2, ColumnTitle: 3, Check: 4 } as const;

const NARROW = 51;
const WIDE = 127;
/** The width of a group title, by its place in the row. Group titles at other places are not drawn. */
const GROUP_TITLE_WIDTHS: Record<number, number> = { 1: 4 * WIDE, 5: 2 * WIDE };

export interface PlacedCell {
  cell: PDFElementSpec;
  index: number;
  width: number;
  /** The titles of its row and its column. */
  name: string;
}

export interface TableRow {
  row: number;
  height: number;
  isHeading: boolean;
  /** Column 0, which stays in view. */
  fixed: PlacedCell[];
  scrolled: PlacedCell[];
}

export const kindOf = (cell: PDFElementSpec): number => Number(cell.type);
const rowOf = (cell: PDFElementSpec) => Number(cell.row ?? 0);
const columnOf = (cell: PDFElementSpec) => Number(cell.col ?? 0);

function widthOf(cell: PDFElementSpec, index: number): number {
  const kind = kindOf(cell);
  if (kind === CellKinds.GroupTitle) return GROUP_TITLE_WIDTHS[index] ?? 0;
  return kind === CellKinds.Blank || kind === CellKinds.Note ? NARROW : WIDE;
}

export function tableData(table: PDFElementSpec): TableRow[] {
  const cells = childrenOf(table).sort((a, b) => rowOf(a) - rowOf(b) || columnOf(a) - columnOf(b));
  const columnTitles = new Map(
    cells
      .filter((cell) => kindOf(cell) === CellKinds.ColumnTitle)
      .map((cell) => [columnOf(cell), cell.title]),
  );
  return [...new Set(cells.map(rowOf))].map((row) => {
    const ofRow = cells.filter((cell) => rowOf(cell) === row);
    const rowTitle = ofRow.find((cell) => columnOf(cell) === 0)?.title;
    const placed = ofRow
      .map((cell, index) => ({
        cell,
        index,
        width: widthOf(cell, index),
        name: [rowTitle, columnTitles.get(columnOf(cell))].filter(Boolean).join(', '),
      }))
      .filter(({ width }) => width > 0);
    return {
      row,
      height: row === 0 ? 30 : 44,
      isHeading: row < 2,
      fixed: placed.filter(({ cell }) => columnOf(cell) === 0),
      scrolled: placed.filter(({ cell }) => columnOf(cell) !== 0),
    };
  });
}

/** Stored reports hold true, 1 and "1" for a tick, and also "0" for none. */
export const isCellTicked = (value: unknown): boolean => value === true || value === 1 || value === '1';
