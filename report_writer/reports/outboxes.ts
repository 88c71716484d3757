import { query, readRows, runStatements } from '../database/db';
import type { RowOf } from '../database/schema';
import { deleteStatement, insertStatement, type Statement, upsertStatement } from '../database/statements';
import { rowStamp } from '../foundation/timeStamps';

/** Asks the service to put copies of master templates into a report. */
export interface TemplateSetupRequest {
  guid: string;
  order_id: string;
  templates: { template_guid: string; master_template_guid?: string; name?: string }[];
  inspection_from: string;
  keep_data?: boolean;
}

/** Tells the service which templates an order uses. */
interface OrderTemplatesUpdate {
  company_id: number | string | null;
  user_id: number | string | null;
  role_id: number | string | null;
  inspection_id: string;
  order_templates: (number | string)[];
}

export interface SetUp {
  setupInspection: TemplateSetupRequest;
  updateInspection: OrderTemplatesUpdate;
}

/** A report has one waiting set-up: a later one replaces it. */
export const queueSetUp = ({ setupInspection, updateInspection }: SetUp): Statement =>
  upsertStatement(
    'TemplateSync',
    { inspection_id: setupInspection.guid },
    {
      template_id: updateInspection.order_templates.join(','),
      updateInspection: JSON.stringify(updateInspection),
      setupInspection: JSON.stringify(setupInspection),
    },
    { company_id: updateInspection.company_id ?? '', createdDate: rowStamp(), syncDate: '', isSync: 0 },
  );

export type TemplateSyncRow = RowOf<'TemplateSync'>;

export const readSetUps = (guid: string): Promise<TemplateSyncRow[]> =>
  readRows('TemplateSync', { inspection_id: guid });

/** Deletes the row only while it still holds what was sent. */
export const deleteSetUp = ({ Id, setupInspection, updateInspection }: TemplateSyncRow) =>
  runStatements([deleteStatement('TemplateSync', { Id, setupInspection, updateInspection })]);

const completionTable = (sendsReport: boolean) => (sendsReport ? 'InspectionReport' : 'InspectionStatus');

/** Marks the order complete, and sends the report to the client if asked, once the service has the report. */
export function queueCompletion(
  guid: string,
  sendsReport: boolean,
  companyId: number | string = '',
): Statement {
  const table = completionTable(sendsReport);
  return {
    // A new Id, so that the answer to a request that is on its way does not delete this one.
    sql: `UPDATE ${table} SET Id = (SELECT max(Id) + 1 FROM ${table}) WHERE Id = (SELECT max(Id) FROM ${table} WHERE order_id = ?)`,
    args: [guid],
    orElse: insertStatement(table, {
      company_id: companyId,
      status: Number(sendsReport),
      order_id: guid,
      inspection_guid: guid,
    }),
  };
}

export type CompletionRow = RowOf<'InspectionStatus'>;

export const readCompletions = (guid: string, sendsReport: boolean): Promise<CompletionRow[]> =>
  readRows(completionTable(sendsReport), { inspection_guid: guid });

export const deleteCompletion = ({ Id, inspection_guid }: CompletionRow, sendsReport: boolean) =>
  runStatements([deleteStatement(completionTable(sendsReport), { Id, inspection_guid })]);

/** The reports that have a row in one of the three outboxes. */
export async function guidsInOutboxes(): Promise<string[]> {
  const rows = await query<{ guid: string }>({
    sql: `SELECT inspection_id AS guid FROM TemplateSync
          UNION SELECT inspection_guid FROM InspectionStatus UNION SELECT inspection_guid FROM InspectionReport`,
  });
  return rows.map(({ guid }) => String(guid));
}
