export type Value = string | number | null | Uint8Array;
export type Row = Record<string, Value>;

export interface Result {
  rows: Row[];
  insertId: number;
  changes: number;
}

/** One open file. Its calls never overlap: Database sees to that. */
export interface Driver {
  /** Runs one or more statements without parameters and results. Pass only fixed SQL text. */
  exec(sql: string): Promise<void>;
  /** One statement. */
  run(sql: string, args?: readonly Value[]): Promise<Result>;
}
