export type Value = string | number | null | Uint8Array;
export type Row = Record<string, Value>;

export interface Result {
  rows: Row[];
  insertId: number;
  changes: number;
}

/** One open file. Its calls never overlap: Database sees to that. */
export interface Driver {
  /** Fixed SQL text only, one or more statements, nothing bound, nothing returned. */
  exec(sql: string): Promise<void>;
  /** One statement. */
  run(sql: string, args?: readonly Value[]): Promise<Result>;
}
