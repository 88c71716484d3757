import * as controls from '@/foundation/constants/appConstants';
import { NOT_APPLICABLE_STRING } from '@/foundation/constants/texts';
import { numericFormatter } from '@/foundation/format/formatters';
import type { InspectionDetail } from '@/orders/details/inspectionDetail';
import type { OrderControl } from '@/store/records';

const withoutReturns = (value: string | undefined) => value?.replace(/\r/g, '');

/** The newest value of an access code or condition (`rows` has the newest first); undefined when there is none. */
export const controlValue = (rows: readonly OrderControl[] | undefined, name: string): string | undefined =>
  withoutReturns(rows?.find(({ control }) => control === name)?.value);

interface PropertyLine {
  title: string;
  /** Undefined for a line that is left out. */
  content: string | undefined;
}

const CODES = [
  ['Gate Code', controls.GATE_CODE_CONTROL],
  ['Alarm Code', controls.ALARM_CODE_CONTROL],
  ['Lockbox Code', controls.LOCKBOX_CODE_CONTROL],
] as const;
const CONDITIONS = [
  ['Occupied', controls.OCCUPIED_CONTROL],
  ['Utilities On', controls.UTILITY_CONTROL],
  ['Client Attending', controls.CLIENT_ATTENDING_CONTROL],
] as const;

type Property = Pick<
  InspectionDetail,
  'orderType' | 'yearBuilt' | 'squareFeet' | 'salesPrice' | 'foundationType'
>;

/** What is known of a property. A condition without an answer has no line. */
export function propertyLines(order: Property, rows: readonly OrderControl[] | undefined): PropertyLine[] {
  const line = (title: string, value: string | number | undefined) => ({
    title,
    content: value ? String(value) : NOT_APPLICABLE_STRING,
  });
  return [
    line('Inspection Type', order.orderType.name),
    line('Year Built', order.yearBuilt),
    line('Square Feet', numericFormatter(order.squareFeet)),
    line('Sales Price', order.salesPrice),
    line('Foundation Type', order.foundationType.name),
    ...CODES.map(([title, name]) => line(title, controlValue(rows, name))),
    ...CONDITIONS.map(([title, name]) =>
      rows ? { title, content: controlValue(rows, name) } : line(title, undefined),
    ),
  ];
}
