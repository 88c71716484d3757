import {
  OWNER_STACK_TYPE_AGENTS,
  OWNER_STACK_TYPE_ALL_INSPECTION_LIST,
  OWNER_STACK_TYPE_AVG_FEES,
  OWNER_STACK_TYPE_INSPECTORS,
  OWNER_STACK_TYPE_NUMBER_OF_INSPECTIONS,
  OWNER_STACK_TYPE_REVENUE,
  OWNER_STACK_TYPE_SERVICES,
} from '@/foundation/constants/appConstants';
import { sumOf } from '@/foundation/format/cents';
import { dayjs, type Moment } from '@/foundation/format/dates';
import { dayOf } from '@/foundation/format/dayGroups';
import { asList } from '@/foundation/lists';
import { getApiBaseUrl } from '@/foundation/office/apiClient';
import { officeGet, queryOf, reject } from '@/foundation/office/officeRequest';
import { type DayRange, type Period, rangesOf } from './periods';

export interface Totals {
  revenue: number;
  inspections: number;
  avgFee: number;
}

export interface RankingRow {
  name: string;
  count: number;
  revenue: number;
}

const rankingFields = {
  [OWNER_STACK_TYPE_INSPECTORS]: { name: 'inspectorDisplayName', count: 'inspectionCount' },
  [OWNER_STACK_TYPE_AGENTS]: { name: 'agentDisplayName', count: 'inspectionCount' },
  [OWNER_STACK_TYPE_SERVICES]: { name: 'serviceName', count: 'serviceCount' },
};

export type Ranking = keyof typeof rankingFields;

export interface CompanyFigures {
  current: Totals;
  previous: Totals;
  rankings: Record<Ranking, RankingRow[]>;
}

export interface AppointmentRow {
  /** The order's number. Radon and ancillary rows share it with their order. */
  id: number;
  /** The order's UUID. */
  orderId: string;
  inspectorName: string;
  orderType: string;
  date: string;
  startDate: string;
  totalFees?: number;
  isScheduled: boolean;
}

export const appointmentFilterMyCompanyStatusOptions = [
  { label: 'Schedule Inspections', value: 'scheduled' },
  { label: 'Unschedule Inspections', value: 'unscheduled' },
  { label: 'Ancillary Services', value: 'ancillary' },
  { label: 'Radon', value: 'radon' },
] as const;

type Row = Record<string, unknown>;

const getOwnerStackData = <Answer>(
  type: string,
  { first, last }: DayRange,
  read: (answer: unknown) => Answer,
  filters: readonly string[] = [],
): Promise<Answer> =>
  officeGet(
    'getOwnerStackData',
    (companyKey) =>
      `${getApiBaseUrl(companyKey)}/owner-stats?${queryOf({
        type,
        startDate: `${first} 00:00:00`,
        endDate: `${last} 23:59:59`,
        'filters[]': filters,
      })}`,
    { read, onFailure: reject },
  );

// The office refuses with status 200, too: such an answer must not show as a revenue of 0.
function readFigure(answer: unknown): number {
  const figure = Number(answer);
  if (!Number.isFinite(figure)) throw new Error('The answer is no number');
  return figure;
}

const text = (value: unknown) => String(value ?? '');

export async function loadMyCompanySummaryData(range: DayRange): Promise<Totals> {
  const [revenue, inspections, avgFee] = await Promise.all([
    getOwnerStackData(OWNER_STACK_TYPE_REVENUE, range, readFigure),
    getOwnerStackData(OWNER_STACK_TYPE_NUMBER_OF_INSPECTIONS, range, readFigure),
    getOwnerStackData(OWNER_STACK_TYPE_AVG_FEES, range, readFigure),
  ]);
  return { revenue, inspections, avgFee };
}

const loadRanking = (ranking: Ranking, range: DayRange): Promise<RankingRow[]> =>
  getOwnerStackData(ranking, range, (answer) =>
    asList<Row>(answer).map((row) => ({
      name: text(row[rankingFields[ranking].name]),
      count: Number(row[rankingFields[ranking].count]) || 0,
      revenue: Number(row.totalRevenue) || 0,
    })),
  );

/** Rejects when one of its nine requests fails. */
export async function loadMyCompanyData(period: Period, today: Moment = dayjs()): Promise<CompanyFigures> {
  const ranges = rangesOf(period, today);
  const [current, previous, inspectors, agents, services] = await Promise.all([
    loadMyCompanySummaryData(ranges.current),
    loadMyCompanySummaryData(ranges.previous),
    loadRanking(OWNER_STACK_TYPE_INSPECTORS, ranges.current),
    loadRanking(OWNER_STACK_TYPE_AGENTS, ranges.current),
    loadRanking(OWNER_STACK_TYPE_SERVICES, ranges.current),
  ]);
  return { current, previous, rankings: { inspectors, agents, services } };
}

/** The days that hold appointments, each once. */
export const fetchMyCompanyAppointmentDates = (range: DayRange): Promise<string[]> =>
  getOwnerStackData('datesOfAllRecords', range, (answer) => [
    ...new Set(asList(answer).map((date) => dayOf(text(date)))),
  ]);

const readAppointment = (row: Row): AppointmentRow => ({
  id: Number(row.id) || 0,
  orderId: text(row.orderId),
  inspectorName: text(row.inspectorName),
  orderType: text(row.orderType),
  date: text(row.date),
  startDate: text(row.startDate),
  totalFees: text(row.totalFees) === '' ? undefined : Number(row.totalFees) || 0,
  isScheduled: Boolean((row.order as Row | null | undefined)?.scheduledDate),
});

/** `kinds` are values of `appointmentFilterMyCompanyStatusOptions`. */
export async function loadMyAppointments({ kinds, ...range }: DayRange & { kinds: readonly string[] }) {
  const appointments = await getOwnerStackData(
    OWNER_STACK_TYPE_ALL_INSPECTION_LIST,
    range,
    (answer) => asList<Row>(answer).map(readAppointment),
    kinds,
  );
  const revenue = sumOf(appointments.map(({ totalFees = 0 }) => totalFees));
  const totals: Totals = {
    revenue,
    inspections: appointments.length,
    avgFee: revenue / (appointments.length || 1),
  };
  return { appointments, totals };
}
