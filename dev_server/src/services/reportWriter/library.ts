/** What a company shares between its reports: master templates, comments, tags, summary ratings and users. */
import type { Record_, Value } from '../../contract.ts';
import { flag, int, listOf, text } from '../../office/values.ts';
import { type Endpoints, Refused, type ReportCall, required, settingsOf } from './call.ts';
import { nodesIn, without } from './nodes.ts';

const pageSizes = { template: 10, form: 10, comment: 100, tag: 100, rating: 100 };
export type List = keyof typeof pageSizes;

/** One page of the rows that changed at or after `since`, removed ones included. */
const paged =
  (list: List) =>
  ({ store, company, since, query }: ReportCall): Value => {
    const size = pageSizes[list];
    const from = 'FROM "library-entry" WHERE company = ? AND list = ? AND "changedAt" >= ?';
    const total = Number(store.rows(`SELECT count(*) AS total ${from}`, company, list, since)[0]?.total);
    const skip = (Math.max(1, int(query.page) ?? 1) - 1) * size;
    const rows = store.rows(
      `SELECT record ${from} ORDER BY id LIMIT ? OFFSET ?`,
      company,
      list,
      since,
      size,
      skip,
    );
    return {
      data: rows.map(({ record }) => JSON.parse(String(record))),
      last_page: Math.max(1, Math.ceil(total / size)),
    };
  };

const masterLists: List[] = ['template', 'form'];

/** The row of a master template, by its `guid` or its `uuid`. */
export const findMaster = ({ store, company }: ReportCall, key: string): Record_ | undefined =>
  store.find('library-entry', company, { list: masterLists, key }) ??
  store.find('library-entry', company, { list: masterLists, secondKey: key });

const linesOf = (template: Record_ | undefined) =>
  nodesIn(template?.categories).flatMap((category) => nodesIn(category.lines));

function copyToMaster(call: ReportCall, template: Record_, line: Record_, comment: Record_): void {
  const row = findMaster(call, text(template.master_template_guid ?? template.template_guid));
  const master = row?.record as Record_ | undefined;
  const target = linesOf(master).find(({ uuid }) => uuid === line.uuid || uuid === line.parent_uuid);
  const comments = nodesIn(target?.comments);
  if (!row || !target || comments.some(({ uuid }) => uuid === comment.uuid)) return;
  const comment_input_controls = nodesIn(comment.comment_input_controls).map((control) =>
    control.type === 'Media' ? { ...control, data: [] } : control,
  );
  target.comments = [
    { ...comment, is_selected: 0, add_to_template: false, comment_input_controls },
    ...comments,
  ];
  const record = { ...master, updated_at: call.now };
  call.store.update('library-entry', call.company, Number(row.id), { record, changedAt: call.now });
}

/** A new comment that the inspector saved "to template" joins the same line of the master template. */
export function copyCommentsToMasters(call: ReportCall, before: Record_, after: Record_): void {
  for (const template of nodesIn(after.inspectiontemplates)) {
    const held = nodesIn(before.inspectiontemplates).find(
      (one) => one.template_guid === template.template_guid,
    );
    if (held === template) continue;
    const heldLines = new Map(linesOf(held).map((line) => [line.uuid, line]));
    for (const line of linesOf(template)) {
      for (const comment of nodesIn(line.comments).filter(
        ({ add_to_template }) => add_to_template === true,
      )) {
        const known = nodesIn(heldLines.get(line.uuid)?.comments).some(({ uuid }) => uuid === comment.uuid);
        if (!known) copyToMaster(call, template, line, comment);
      }
    }
  }
}

/** A narrative comment in the library's form, in which tags, ratings and options are wrapped. */
export function libraryComment(comment: Record_, updated_at: string): Record_ {
  const wrapped = (dropdowns: Value | undefined) =>
    nodesIn(dropdowns).map((one) => ({ ...one, dropdowns_values: { values: listOf(one.dropdowns_values) } }));
  return {
    uuid: text(comment.uuid),
    title: text(comment.title),
    comment_text: text(comment.comment_text),
    summary_comment_text: text(comment.summary_comment_text),
    tags: nodesIn(comment.tags).map((tag) => ({ tag })),
    summaries: nodesIn(comment.summaries).map((summary) => ({ summary })),
    comment_dropdowns: wrapped(comment.comment_dropdowns),
    summary_comment_dropdowns: wrapped(comment.summary_comment_dropdowns),
    updated_at,
    deleted_at: null,
  };
}

function addComment({ store, company, body, now }: ReportCall): Value {
  const key = required(body, 'uuid');
  const named = (list: List, ids: Value | undefined) =>
    store
      .list('library-entry', company, { list, key: listOf(ids) })
      .map(({ record }) => without(record as Record_, ['deleted_at']));
  const record = libraryComment(
    { ...body, tags: named('tag', body.tag_ids), summaries: named('rating', body.summary_ids) },
    now,
  );
  const known = store.find('library-entry', company, { list: 'comment', key });
  if (known) store.update('library-entry', company, Number(known.id), { record, changedAt: now });
  else store.insert('library-entry', company, { list: 'comment', key, record, changedAt: now });
  return record;
}

function quotaOf(call: ReportCall) {
  const { limitLeft, quotaLimit } = settingsOf(call);
  return { limitLeft: Number(limitLeft), quotaLimit: Number(quotaLimit) };
}

function generateComment(call: ReportCall): Value {
  const { store, company, body } = call;
  const quota = quotaOf(call);
  if (quota.limitLeft <= 0) throw new Refused(429, 'All generated comments are used up.', quota);
  const limitLeft = quota.limitLeft - 1;
  store.update('report-settings', company, Number(settingsOf(call).id), { limitLeft });
  const where = [text(body.categoryName), text(body.lineName)].filter(Boolean).join(', ');
  const sentences = [
    `The inspection found the following${where && ` (${where})`}: ${text(body.title).replace(/\.$/, '')}.`,
    flag(body.isLonger) &&
      'Such conditions tend to worsen with time, and there may be damage that was not visible.',
    flag(body.includeRecommendation) &&
      'Have a qualified contractor evaluate it and make the needed repairs.',
  ];
  return { ...quota, limitLeft, generatedComment: sentences.filter(Boolean).join(' ') };
}

export const libraryEndpoints: Endpoints = {
  'V2/get_template_list_for_offline': paged('template'),
  get_pdf_template_list_for_offline: paged('form'),
  'get-comment-library-list': paged('comment'),
  'V1/get-cl-tag-list': paged('tag'),
  'V1/get-cl-summary-list': paged('rating'),
  'V1/get_master_templates': ({ store, company }) =>
    store
      .list('library-entry', company, { list: masterLists })
      .map(({ record }) => record as Record_)
      .filter(({ is_active, deleted_at }) => is_active && !deleted_at)
      .map((master) =>
        without(master, [
          'categories',
          'pdf_categories',
          'location_data',
          'rating_data',
          'inspector_flag_list',
        ]),
      ),
  'get-users-list': ({ store, company }) =>
    store.list('user', company).map(({ intId, first, last, isActive }) => ({
      user_id: Number(intId),
      first_name: text(first),
      last_name: text(last),
      full_name: `${text(first)} ${text(last)}`,
      deleted: isActive ? 0 : 1,
    })),
  'add-new-cl-comment': addComment,
  'generate-comment': generateComment,
  'get-quota-limit': quotaOf,
};
