import type { InspectionDetail, TaxLine } from '@/orders/details/inspectionDetail';

/** Replacements that turn the office's own notation, `({ id = 7; name = "State Tax"; })`, into JSON. */
const TO_JSON: [RegExp, string][] = [
  [/=\s*"([^"]*)"/g, ': "$1"'],
  [/=\s*([\d.]+)/g, ': $1'],
  [/(\w+)\s*:/g, '"$1":'],
  [/;/g, ','],
  [/\(\s*\{/, '[{'],
  [/\}\s*,\s*\{/, '},{'],
  [/\}\s*\)/, '}]'],
  [/\n/g, ''],
  [/,\s*\}/g, '}'],
  [/,\s*\]/g, ']'],
];

/** An order's taxes from the text in which the office keeps them; none when it cannot be read. */
function parseOrderTaxesDetails(text: string): TaxLine[] {
  try {
    const json = TO_JSON.reduce(
      (result, [pattern, replacement]) => result.replace(pattern, replacement),
      text,
    );
    return (JSON.parse(json) as Record<string, unknown>[]).map((tax) => ({
      id: Number(tax.id),
      name: tax.name as string,
      rate: Number(tax.rate),
      amount: Number(tax.amount),
      applyToAllStates: Number(tax.applyToAllStates) !== 0,
    }));
  } catch (error) {
    console.warn('⚠️ Failed to parse orderTaxesDetails:', error);
    return [];
  }
}

interface TaxRow {
  id: number;
  /** "State Tax (8.25%)" */
  title: string;
  amount: number;
}

/** Up to three decimals, and no zeros at the end. */
const shownRate = (rate: unknown) => Number(Number(rate).toFixed(3));

/** The taxes that an order's fees are shown with. */
export function taxRowsOf({
  hasTax,
  orderTaxesDetails,
}: Partial<Pick<InspectionDetail, 'hasTax' | 'orderTaxesDetails'>>): TaxRow[] {
  if (!hasTax || !orderTaxesDetails) return [];
  const taxes =
    typeof orderTaxesDetails === 'string' ? parseOrderTaxesDetails(orderTaxesDetails) : orderTaxesDetails;
  return taxes.map(({ id, name, rate, amount }) => ({
    id,
    title: `${name} (${shownRate(rate)}%)`,
    amount: Number.parseFloat(String(amount)) || 0,
  }));
}
