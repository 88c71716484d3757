import { db, type Row, type Tx } from '@/database/db';
import {
  TABLE_AGENT,
  TABLE_CLIENT,
  TABLE_OFFICE,
  TABLE_ORDER,
  TABLE_STATE,
  TABLE_USER,
} from '@/database/schema';
import { INSPECTOR_FIELDS } from '@/foundation/constants/inspectorFields';
import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import type { Moment } from '@/foundation/format/dates';

const OWN_FIELDS = [
  'id',
  'orderId',
  'date',
  'scheduledDate',
  'completedDate',
  'addressLine1',
  'addressLine2',
  'city',
  'county',
  'latitude',
  'longitude',
  'zip',
  'squareFeet',
  'yearBuilt',
  'duration',
  'paymentReceived',
  'hasSignature',
  'grandTotal',
  'hasTax',
  'taxesTotal',
  'feeTaxRate',
  'orderFeeTotalNoTaxWithDiscounts',
  'orderTaxes',
  'orderTaxesDetails',
] as const;

const PEOPLE = [...INSPECTOR_FIELDS, 'client', 'sellersAgent', 'buyersAgent'] as const;
type Person = (typeof PEOPLE)[number];

/** An appointment that still lacks its time, with the names that a calendar shows. Flags are 1 or 0. */
type UnscheduledOrderEntry = Pick<Row, (typeof OWN_FIELDS)[number]> & {
  office: { abbreviation?: string; name?: string };
} & Record<Person, { display?: string }>;

const tableOf = (person: Person): string =>
  person === 'client' ? TABLE_CLIENT : person.endsWith('Agent') ? TABLE_AGENT : TABLE_USER;
const keyOf = (person: Person): string => (tableOf(person) === TABLE_USER ? 'intId' : 'id');

const SELECT = `SELECT ${[
  ...OWN_FIELDS.map((field) => `o.${field}`),
  'state.abbreviation AS stateAbbreviation',
  'state.name AS stateName',
  ...PEOPLE.map((person) => `${person}.display AS ${person}`),
].join(', ')} FROM ${TABLE_ORDER} o
 LEFT JOIN ${TABLE_OFFICE} office ON office.id = o.office
 LEFT JOIN ${TABLE_STATE} state ON state.id = office.state
 ${PEOPLE.map((person) => `LEFT JOIN ${tableOf(person)} ${person} ON ${person}.${keyOf(person)} = o.${person}`).join(' ')}
 WHERE o.date BETWEEN ? AND ? AND o.isCancelled IS NOT 1 AND (o.scheduledDate IS NULL OR o.scheduledDate = '')`;

const text = (value: Row[string] | undefined) => (value ?? undefined) as string | undefined;

const getUSCalendarEventFormat = (row: Row): UnscheduledOrderEntry =>
  ({
    ...Object.fromEntries(OWN_FIELDS.map((field) => [field, row[field]])),
    office: { abbreviation: text(row.stateAbbreviation), name: text(row.stateName) },
    ...Object.fromEntries(PEOPLE.map((person) => [person, { display: text(row[person]) }])),
  }) as UnscheduledOrderEntry;

/** The unscheduled orders of these days; of one inspector when his id is given. */
export async function getLocalUnscheduledInspectionEvent(
  firstDay: Moment,
  lastDay: Moment,
  inspectorIntId = -1,
  on: Tx = db,
): Promise<UnscheduledOrderEntry[]> {
  const days = [
    firstDay.startOf('day').format(DATETIME_FORMAT),
    lastDay.endOf('day').format(DATETIME_FORMAT),
  ];
  const isOneInspector = inspectorIntId > 0;
  const { rows } = await on.run(
    `${SELECT}${isOneInspector ? ' AND o.inspector1 = ?' : ''} ORDER BY o.date`,
    isOneInspector ? [...days, inspectorIntId] : days,
  );
  return rows.map(getUSCalendarEventFormat);
}
