/**
 * Describes the tables once, for SQL and for TypeScript. The migration builds its CREATE and ALTER
 * statements from `SCHEMA`, the row types are computed from the same literals, and `checkNames`
 * tests names against it at run time. A column added here reaches existing files when they are
 * next opened, whatever the version number. A changed type or a removed column does not, since the
 * migration only adds names that are missing.
 */
const TEXT = 'TEXT';
const INTEGER = 'INTEGER';
/**
 * The default also fills the rows that a file already has when the column is added to it.
 */
const ZERO = 'INTEGER DEFAULT 0';
/** Declared INTEGER in the stored files, but given texts too: an order's UUID, "" or JSON. */
const LOOSE = 'INTEGER ';

/**
 * Shared by two tables, so a change here alters both.
 */
const completion = { company_id: LOOSE, status: INTEGER, order_id: TEXT, inspection_guid: TEXT } as const;

/** Every table's columns in their order, after the row number `Id`. */
export const SCHEMA = {
  InspectionReportWriter: {
    company_id: LOOSE,
    inspection_id: LOOSE,
    template_id: TEXT,
    guid: TEXT,
    isEdited: INTEGER,
    data: TEXT,
    createdDate: TEXT,
    syncDate: TEXT,
    isSync: INTEGER,
    unsyncedCategories: "TEXT DEFAULT '[]'",
  },
  Templates: {
    uuid: TEXT,
    master_uuid: TEXT,
    template_id: INTEGER,
    name: TEXT,
    data: TEXT,
    updatedDate: TEXT,
    deleted: INTEGER,
    is_active: INTEGER,
    createdDate: TEXT,
    syncDate: TEXT,
    isSync: INTEGER,
    is_texas: INTEGER,
    is_pdf_template: INTEGER,
    is_narrative_template: INTEGER,
  },
  uploadMedia: {
    inspection_id: TEXT,
    template_id: TEXT,
    template_guid: TEXT,
    category_id: TEXT,
    line_id: TEXT,
    comment_id: TEXT,
    mediatype: TEXT,
    format: TEXT,
    data: TEXT,
    createdDate: TEXT,
    uuid: TEXT,
    fileDetails: TEXT,
    isError: TEXT,
    retryCount: ZERO,
  },
  pendingCaptures: {
    uuid: TEXT,
    guid: TEXT,
    target: TEXT,
    file: TEXT,
    filetype: TEXT,
    user: LOOSE,
    takenAt: TEXT,
  },
  SyncLog: { apis_last_sync: TEXT, syncDateTime: TEXT },
  InspectionStatus: completion,
  InspectionReport: completion,
  TemplateSync: {
    company_id: LOOSE,
    inspection_id: LOOSE,
    template_id: TEXT,
    updateInspection: TEXT,
    setupInspection: LOOSE,
    createdDate: TEXT,
    syncDate: TEXT,
    isSync: INTEGER,
  },
  InspectionList: {
    company_id: LOOSE,
    inspection_id: LOOSE,
    template_id: TEXT,
    guid: TEXT,
    address: TEXT,
    dateTime: INTEGER,
    isEdited: INTEGER,
    data: TEXT,
    createdDate: TEXT,
    syncDate: TEXT,
    isSync: INTEGER,
  },
  Comments: {
    uuid: TEXT,
    title: TEXT,
    comment: TEXT,
    summary: TEXT,
    data: TEXT,
    updated_at: TEXT,
    tags: TEXT,
    isSync: ZERO,
    isDeleted: ZERO,
  },
  CommentDropdown: {
    uuid: TEXT,
    dropdown_uuid: TEXT,
    data: TEXT,
    is_summary_comment: INTEGER,
    updated_at: TEXT,
  },
  Tags: { tag_id: INTEGER, name: TEXT, data: TEXT, deleted_at: TEXT },
  SummaryRatings: { rating_id: INTEGER, name: TEXT, data: TEXT, deleted_at: TEXT },
  tblError: {
    uuid: TEXT,
    company_id: TEXT,
    user_id: TEXT,
    role_id: TEXT,
    member_id: TEXT,
    server: TEXT,
    inspection_id: TEXT,
    api_endpoint: TEXT,
    input_param: TEXT,
    environment_url: TEXT,
    error_code: TEXT,
    error_trace: TEXT,
    updated_at: TEXT,
    sync_status: INTEGER,
  },
  OtherDetails: { item: TEXT, value1: TEXT, value2: TEXT, value3: TEXT, date: TEXT },
  Users: { user_id: INTEGER, first_name: TEXT, last_name: TEXT, full_name: TEXT, deleted: INTEGER },
} as const;

export type TableName = keyof typeof SCHEMA;
/**
 * Keeps the order of declaration, in which the migration creates the tables.
 */
export const TableNames = Object.keys(SCHEMA) as TableName[];

/**
 * `LOOSE` differs from `INTEGER` only by its trailing space, which the migration trims off. It
 * must be tested first, since it also matches the pattern below and would then give a plain
 * number. 'INTEGER DEFAULT 0' gives number, "TEXT DEFAULT '[]'" gives string. SQLite itself turns
 * a text such as "12" into a number in these columns, and keeps a UUID as text.
 */
type ValueOf<Type> = Type extends typeof LOOSE
  ? string | number
  : Type extends `INTEGER${string}`
    ? number
    : string;

/**
 * `Id` is added here because `SCHEMA` does not list it.
 */
export type RowOf<Table extends TableName> = { Id: number } & {
  /**
   * Any column may be null: none is declared NOT NULL, and one added without a default is null in
   * older rows. `-readonly` takes off what `as const` has put on.
   */
  -readonly [Column in keyof (typeof SCHEMA)[Table]]: ValueOf<(typeof SCHEMA)[Table][Column]> | null;
};
export type ColumnOf<Table extends TableName> = keyof RowOf<Table> & string;

/** The columns by which rows are looked up. Not unique: files of earlier releases may hold a key twice. */
export const INDEXES: { [Table in TableName]?: ColumnOf<Table>[] } = {
  InspectionReportWriter: ['guid', 'isEdited'],
  Templates: ['master_uuid', 'uuid'],
  uploadMedia: ['uuid'],
  SyncLog: ['apis_last_sync'],
  InspectionStatus: ['order_id'],
  InspectionReport: ['order_id'],
  TemplateSync: ['inspection_id'],
  Comments: ['uuid', 'isSync'],
  CommentDropdown: ['dropdown_uuid'],
  Tags: ['tag_id'],
  SummaryRatings: ['rating_id'],
  Users: ['user_id'],
};

/** Names go into the SQL text, so only those of the schema pass. */
export function checkNames(table: TableName, columns: readonly string[] = []): void {
  // `hasOwn` and not `in`: every object inherits names such as 'constructor', which would
  // otherwise pass. The table goes first, because the column check needs its entry.
  if (!Object.hasOwn(SCHEMA, table)) throw new Error(`There is no table ${table}`);
  // `Id` is let through by name, as the one column that `SCHEMA` leaves out. An empty list checks
  // the table alone.
  for (const column of columns)
    if (column !== 'Id' && !Object.hasOwn(SCHEMA[table], column))
      throw new Error(`${table} has no column ${column}`);
}
