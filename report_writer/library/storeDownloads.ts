/*
 * Maps records from the service to database rows and writes them through the `tx` it is given.
 * Templates go out one statement at a time; comments, dropdowns, tags, ratings and users are
 * mapped as a whole page and handed to `upsertMany` with their table and key column. Comments take
 * two such calls, dropdowns first. Beside the picked columns, templates, dropdowns, tags and
 * ratings keep the complete record as JSON in `data`.
 */
import type { Tx } from '@/platform/sqlite';
import { runStatement } from '../database/db';
import { upsertStatement } from '../database/statements';
import { upsertMany } from '../database/upsertMany';
import { listOf } from '../document/find';
import type { MasterTemplate } from '../document/types';
import { rowStamp } from '../foundation/timeStamps';
import { commentColumns, type StoredComment } from './comments';
import type { ReportUser } from './lists';

/** SQLite binds no booleans. */
const flag = (value: unknown) => (value === undefined || value === null ? null : Number(value));

/* Each of these writes one page of a download, as the service has sent it. */

/** A statement for each: the rows are few and long, and `upsertMany` would escape their JSON a second time. */
export async function StoreTemplates(tx: Tx, templates: MasterTemplate[]): Promise<void> {
  for (const template of templates) {
    // The column `uuid` takes the template's `guid`. A missing `is_active` stays null, so
    // `GetAllTemplates`, which asks for 1, does not list the template, while missing pdf and
    // narrative flags become 0.
    const row = {
      uuid: template.guid,
      template_id: (template.template_id ?? template.id) as number,
      name: template.name,
      data: JSON.stringify(template),
      updatedDate: template.updated_at,
      deleted: template.deleted_at ? 1 : 0,
      is_active: flag(template.is_active),
      is_texas: flag(template.is_texas),
      is_pdf_template: flag(template.is_pdf_template) ?? 0,
      is_narrative_template: flag(template.is_narrative_template) ?? 0,
    };
    // `||` also passes over an empty `uuid`: with `uuid` '' and `guid` 'g1' the key is 'g1', so
    // templates without a `uuid` don't all share the key ''.
    const key = { master_uuid: template.uuid || template.guid };
    const whenNew = { createdDate: rowStamp(), syncDate: '', isSync: 0 };
    await runStatement(tx, upsertStatement('Templates', key, row, whenNew));
  }
}

/**
 * Both dropdown lists of a comment go into one table, told apart by `is_summary_comment`: 0 for
 * its own, 1 for those of the summary. One stamp serves the whole page.
 */
export async function storeComments(tx: Tx, comments: StoredComment[]): Promise<void> {
  const updated_at = rowStamp();
  const dropdownRows = (uuid: string, dropdowns: unknown, is_summary_comment: number) =>
    listOf<{ dropdown_uuid: string }>(dropdowns).map((dropdown) => ({
      uuid,
      dropdown_uuid: dropdown.dropdown_uuid,
      data: JSON.stringify(dropdown),
      is_summary_comment,
      updated_at,
    }));
  await upsertMany(
    tx,
    { table: 'CommentDropdown', key: 'dropdown_uuid', whenNew: ['uuid', 'is_summary_comment', 'updated_at'] },
    comments.flatMap(({ uuid, comment_dropdowns, summary_comment_dropdowns }) => [
      ...dropdownRows(uuid, comment_dropdowns, 0),
      ...dropdownRows(uuid, summary_comment_dropdowns, 1),
    ]),
  );
  await upsertMany(
    tx,
    // A comment with `isSync` 1 waits to be sent.
    { table: 'Comments', key: 'uuid', whenNew: ['updated_at'], unless: 'isSync' },
    comments.map((comment) => ({ uuid: comment.uuid, ...commentColumns(comment), updated_at })),
  );
}

/**
 * The part that tags and ratings have in common, so that `labelColumns` can serve both.
 */
interface Label {
  id: number;
  name: string;
  deleted_at?: string | null;
}

/**
 * An empty `deleted_at` becomes null. A deleted label is still written, with its date.
 */
const labelColumns = (label: Label) => ({
  name: label.name,
  data: JSON.stringify(label),
  deleted_at: label.deleted_at || null,
});

export const storeTags = (tx: Tx, tags: Label[]): Promise<void> =>
  upsertMany(
    tx,
    { table: 'Tags', key: 'tag_id', whenNew: ['name'] },
    tags.map((tag) => ({ tag_id: tag.id, ...labelColumns(tag) })),
  );

export const storeRatings = (tx: Tx, ratings: Label[]): Promise<void> =>
  upsertMany(
    tx,
    { table: 'SummaryRatings', key: 'rating_id', whenNew: ['name'] },
    ratings.map((rating) => ({ rating_id: rating.id, ...labelColumns(rating) })),
  );

/**
 * Absent fields get a value: a user sent without names or `deleted` is stored with three empty
 * names and `deleted` 0.
 */
export const storeUsers = (tx: Tx, users: Partial<ReportUser & { deleted: number }>[]): Promise<void> =>
  upsertMany(
    tx,
    { table: 'Users', key: 'user_id' },
    users.map((user) => ({
      user_id: user.user_id,
      first_name: user.first_name ?? '',
      last_name: user.last_name ?? '',
      full_name: user.full_name ?? '',
      deleted: user.deleted ?? 0,
    })),
  );
