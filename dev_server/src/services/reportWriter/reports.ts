/** The stored reports: reading, changing, setting up, completing, and the search for one to import. */
import type { Record_, Value } from '../../contract.ts';
import { recipientsOf, sendMail } from '../../office/mails.ts';
import { completeOrder } from '../../office/records.ts';
import { flag, int, listOf, text } from '../../office/values.ts';
import { type Endpoints, Refused, type ReportCall, required, settingsOf } from './call.ts';
import { changesOf, type Receipts, receiptsFor } from './changes.ts';
import { copyCommentsToMasters, findMaster } from './library.ts';
import { completeMedia, filesOf } from './media.ts';
import { mergeReport } from './merge.ts';
import { nodesIn } from './nodes.ts';
import { addTemplate, emptyReport, hasTemplate } from './setUp.ts';
import { addSeconds } from './stamps.ts';

/** Subtracted from a device's `since`, because requests take a moment. Devices calculate with the service's clock. */
const secondsOfDoubt = 3;

/** A report's row without its document, which may have several megabytes. */
const headOf = ({ store, company }: ReportCall, guid: string): Record_ | undefined =>
  store.rows(
    'SELECT id, "receivedAt", unchanged FROM report WHERE company = ? AND guid = ? AND deleted = 0',
    company,
    guid,
  )[0];

export const hasReport = (call: ReportCall, guid: string): boolean => Boolean(headOf(call, guid));

/** The fields of a report's row after a change. */
export const rowOf = (before: Record_, document: Record_, receipts: Receipts, now: string): Record_ => ({
  document,
  receipts: { ...receipts, ...receiptsFor(before, document, now) },
  receivedAt: now,
  unchanged: changesOf(document, {}, now),
});

/** Every change of a report goes through here. A report that does not exist is created. */
export function changeReport(call: ReportCall, guid: string, change: (report: Record_) => Record_): Record_ {
  const { store, company, now } = call;
  const row = store.find('report', company, { guid }) ?? store.insert('report', company, { guid });
  const before = (row.document as Record_ | null) ?? emptyReport(guid, Number(row.id));
  const after = completeMedia(filesOf(store, company, guid), change(before));
  if (after !== row.document) {
    store.update(
      'report',
      company,
      Number(row.id),
      rowOf(before, after, (row.receipts ?? {}) as Receipts, now),
    );
  }
  return after;
}

/** The report with the fields of its company and order. A report may arrive before its order. */
function served(call: ReportCall, report: Record_): Record_ {
  const { store, company, base } = call;
  const { id, redSync, ...settings } = settingsOf(call);
  return {
    ...report,
    ...settings,
    order_id: store.find('order', company, { id: report.guid ?? null })?.orderId ?? null,
    company_id: store.companies().indexOf(company) + 1,
    bucket_url: `${base}/rw/media/`,
    bucket_url_2: `${base}/rw/media/`,
  };
}

function read(call: ReportCall): Value {
  const guid = required(call.body, 'guid');
  const head = headOf(call, guid);
  if (!head) throw new Refused(404, 'There is no report for this order');
  const since = addSeconds(call.since, -secondsOfDoubt);
  if (since && String(head.receivedAt) < since) return served(call, JSON.parse(String(head.unchanged)));
  const row = call.store.find('report', call.company, { guid })!;
  const report = row.document as Record_;
  return served(call, since ? changesOf(report, row.receipts as Receipts, since) : report);
}

function update(call: ReportCall): Value {
  const guid = required(call.body, 'guid');
  changeReport(call, guid, (held) => {
    const merged = mergeReport(held, call.body, call.now);
    copyCommentsToMasters(call, held, merged);
    return merged;
  });
  return { guid };
}

function setUp(call: ReportCall): Value {
  const add = (report: Record_, entry: Record_) => {
    const guid = required(entry, 'template_guid');
    if (hasTemplate(report, guid)) return report;
    const master = findMaster(call, text(entry.master_template_guid) || guid)?.record as Record_ | undefined;
    if (!master || master.deleted_at) {
      const name = text(master?.name ?? entry.name);
      throw new Refused(422, `The template ${name && `"${name}" `}is no longer available.`);
    }
    return addTemplate(report, master, guid);
  };
  const entries = nodesIn(call.body.templates);
  return served(
    call,
    changeReport(call, required(call.body, 'guid'), (report) => entries.reduce(add, report)),
  );
}

function markComplete(call: ReportCall): Value {
  const { store, company, body, user, clock, journal, now } = call;
  const guid = text(body.inspection_guid) || required(body, 'order_id');
  const order = store.find('order', company, { id: guid });
  if (!order) throw new Refused(404, 'Order not found');
  const [orderId, at] = [order.orderId ?? null, clock.now()];
  completeOrder(store, company, order, user, at);
  if (hasReport(call, guid)) {
    changeReport(call, guid, (report) => ({
      ...report,
      status: Math.max(6, Number(report.status)),
      qav_report_published_on: now,
      publish_date: now,
    }));
  }
  const title = 'Inspection Report';
  const reportUrl = `/report/?guid=${String(order.id)}`;
  if (!store.find('order-file', company, { orderId, reportUrl })) {
    store.insert('order-file', company, { orderId, title, date: at, reportUrl, publicAccessLink: reportUrl });
  }
  if (flag(body.send_report)) {
    sendMail(
      { ...call, send: ({ kind, ...message }) => journal.add(kind, { at, company, ...message }) },
      store.insert('email-event', company, { orderId, name: title, recipients: recipientsOf(call, order) }),
    );
  }
  journal.add('push', { at, company, data: { title: 'Order Updated --->', orderUUID: String(order.id) } });
  return { red_sync_enable: Boolean(settingsOf(call).redSync) };
}

/** Drafts, and orders that have a report or once had one; the newest first. */
function searchOrders({ store, company, query }: ReportCall): Value {
  const size = Math.max(1, int(query.rows_per_page) ?? 10);
  const data = store.rows(
    `SELECT o.id AS "orderGuid", o."orderId", o.date AS "orderStartDate", o."addressLine1" AS address1,
       o."addressLine2" AS address2, o.city, s.abbreviation AS state, o.zip,
       trim(coalesce(c.first || ' ' || c.last, '')) AS "clientName",
       CASE WHEN o."scheduledDate" IS NULL THEN 'Draft' WHEN o."isCancelled" THEN 'Cancelled'
         WHEN o."completedDate" IS NULL THEN 'Scheduled' ELSE 'Completed' END AS status
     FROM "order" o
     LEFT JOIN client c ON c.company = o.company AND c.id = o.client
     LEFT JOIN state s ON s.company = o.company AND s."intId" = o.state
     WHERE o.company = ?1 AND o.deleted = 0
       AND (o."scheduledDate" IS NULL OR o.id IN (SELECT lower(guid) FROM report WHERE company = ?1))
       AND instr(lower(concat_ws(' ', o."orderId", o."addressLine1", o.city, o.zip, c.first, c.last)), lower(?2))
     ORDER BY o.date DESC, o."orderId" LIMIT ?3 OFFSET ?4`,
    ...[company, text(query.search), size, (Math.max(1, int(query.page) ?? 1) - 1) * size],
  );
  return { data };
}

export const reportEndpoints: Endpoints = {
  'V3/get_inspection_templates_data': read,
  'V3/update_inspection_templates_data': update,
  'V3/setup_inspection_template': setUp,
  'mark-qav-complete': markComplete,
  'send-repair-request-list': ({ body }) => ({ guid: required(body, 'guid') }),
  'company-order': searchOrders,
  update_inspection_data: ({ store, company, body }) => {
    const guid = text(body.inspection_id);
    store.remove('order-templates', company, { guid });
    store.insert('order-templates', company, { guid, templates: listOf(body.order_templates) });
    return { guid };
  },
  check_inspection_exists: (call) => {
    const guid = required(call.body, 'guid');
    return hasReport(call, guid) ? { guid } : null;
  },
  'check-inspections-exist': ({ store, company, body }) => {
    const rows = store.rows('SELECT guid FROM report WHERE company = ? AND deleted = 0', company);
    const known = new Set(rows.map(({ guid }) => guid));
    return listOf(body.guids).map((guid) => ({ guid, isRWDataPresent: known.has(guid) }));
  },
};
