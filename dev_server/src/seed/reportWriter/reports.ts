/** Which order has which report. */
import type { Record_ } from '../../contract.ts';
import { nodesIn } from '../../services/reportWriter/nodes.ts';
import { rowOf } from '../../services/reportWriter/reports.ts';
import { addTemplate, emptyReport } from '../../services/reportWriter/setUp.ts';
import { stampOf } from '../../services/reportWriter/stamps.ts';
import { addMinutes, at } from '../moments.ts';
import type { World } from '../orders.ts';
import { filled, type Visit } from './filling.ts';
import { masterNamed } from './library.ts';
import { photo } from './nodes.ts';
import { withPapers } from './papers.ts';
import { apartments } from './templates/apartments.ts';

interface Plan {
  masters: Record_[];
  /** How much of each template is filled in. */
  share: number;
  /**
   * Runs last, on the filled report with its cover and status, and returns the report to store.
   */
  more?: (report: Record_, visit: Visit) => Record_;
}

/**
 * Templates appear in the report in the order of the names.
 */
const plan = (share: number, ...names: string[]): Plan => ({ share, masters: names.map(masterNamed) });

function addReport({ book, today, hour }: World, order: Record_, { masters, share, more }: Plan): Record_ {
  // `pick` reads this as a number, so the order's id has to begin with digits.
  const guid = String(order.id);
  // No stamp may lie ahead of the clock: it would beat the edits made until then.
  const latest = addMinutes(today, hour * 60 - 5);
  const end = addMinutes(String(order.date), Number(order.duration));
  // The earlier of the two moments, found by comparing them as text. With hour 14 and a day that
  // starts at midnight, the latest stamp is 13:55, so an inspection ending at 16:30 is stamped
  // 13:55.
  const stamp = stampOf([end, latest].sort()[0]!);
  const visit = {
    guid,
    stamp,
    inspector: Number(order.inspector1),
  };
  // The row is added first because `emptyReport` needs the number it receives; its contents follow
  // at the end.
  const { number, row } = book.add('report', { guid });
  let report = masters.reduce(
    (sum, one) => addTemplate(sum, one, String(one.guid)),
    emptyReport(guid, number),
  );
  // Filling comes after all templates are in, so the share applies to each of them separately.
  report.inspectiontemplates = nodesIn(report.inspectiontemplates).map((one) => filled(visit, one, share));
  // An unstarted report, with share 0, has no cover photo.
  if (share) report.cover_photo = photo(`${guid}/cover`, String(order.addressLine1), stamp, 'houses');
  if (order.completedDate)
    report = { ...report, status: 6, qav_report_published_on: stamp, publish_date: stamp };
  // Writes into the row that the book handed out and returns that same row, so a caller can still
  // set fields such as `deleted` on it.
  return Object.assign(row, rowOf({}, more?.(report, visit) ?? report, {}, stamp));
}

export function addReports(world: World, isLarge: boolean): void {
  const orders = world.book.rows('order');
  // The order must be in the book already; the "!" doesn't check that.
  const add = (orderId: number, what: Plan) =>
    addReport(world, orders.find((order) => order.orderId === orderId)!, what);

  add(1001, plan(0.5, 'Residential', 'Termite Form'));
  add(1002, plan(0, 'Narrative Home'));
  // The owner acts as the colleague who uploaded some of the library photos.
  const owner = world.staff.users.owner!.number;
  add(1006, { ...plan(1, 'Residential'), more: (report, visit) => withPapers(report, visit, owner) });
  add(1010, plan(0, 'Residential', 'Roof and Attic', 'Termite Form'));
  // In each unit the first line has a photo, and nine findings have one each: 600 in all.
  if (isLarge) add(1011, { masters: apartments(), share: 1 });
  add(1012, {
    ...plan(0, 'State Form', 'Pool and Spa'),
    // Adds a removed template to the report, named by the master's guid. Its name isn't among the
    // two templates of the plan.
    more: (report) => ({
      ...report,
      deletedInspectionTemplates: [{ template_guid: masterNamed('Attic Check').guid! }],
    }),
  });
  add(1018, plan(1, 'Residential', 'Termite Form'));
  add(1019, plan(1, 'Narrative Home'));
  // The report is built like the others and then marked as deleted on its row.
  add(1005, plan(0, 'Roof and Attic')).deleted = true;

  // Numbers up to 1019 are left out because the reports above are planned by hand. The date must
  // lie before midnight of the day that many days ago.
  const completedBefore = (days: number) =>
    orders
      .filter((order) => order.completedDate && order.city === 'Austin' && Number(order.orderId) > 1019)
      .filter(({ date }) => String(date) < at(world.today, -days, '00:00'));
  // Paired by position with at most three orders below; taking more orders there needs more plans
  // here.
  const lastWeek = [
    plan(1, 'State Form'),
    plan(1, 'Narrative Home'),
    plan(1, 'Roof and Attic', 'Pool and Spa'),
  ];
  for (const [index, order] of completedBefore(6).slice(-3).entries())
    addReport(world, order, lastWeek[index]!);
  // Older than the orders that phones copy; with them a search for the town fills three pages.
  for (const order of completedBefore(45).slice(-14)) addReport(world, order, plan(1, 'Pool and Spa'));
}
