import { OLD_PAC_SERVICE_NAME, PAC_SERVICE_NAME } from '@/foundation/constants/appConstants';
import { INSPECTOR_FIELDS, type InspectorField } from '@/foundation/constants/inspectorFields';
import type { InspectorFields, NamedService, UnreadPart } from './inspectionDetail';

const isEmpty = (value: unknown) => value === null || value === undefined || value === '';

const copyOf = (value: unknown): unknown => {
  if (Array.isArray(value)) return value.map(copyOf);
  if (typeof value !== 'object' || value === null) return value;
  const copy: Record<string, unknown> = {};
  for (const [field, held] of Object.entries(value)) if (!isEmpty(held)) copy[field] = copyOf(held);
  return copy;
};

/** A deep copy whose empty fields are absent. The service sends null for them, the phone holds null or "". */
export const withoutEmptyFields = <T>(record: object): T => copyOf(record) as T;

/** A size or a year: the service sends a number, the phone holds a text, and 0 stands for an unknown one. */
export const digitsOf = (value: unknown): string | undefined =>
  value && value !== '0' ? String(value) : undefined;

export const namedOrEmpty = (record?: { id?: string | null; name?: string | null }): NamedService => ({
  id: record?.id ?? '',
  name: record?.name ?? '',
});

/** The integer ids of the inspectors in an order's ten places; 0, null or undefined in an empty place. */
export const inspectorIdsOf = (
  order: { [P in InspectorField]?: number | null },
): (number | null | undefined)[] => INSPECTOR_FIELDS.map((field) => order[field]);

/** `inspector1id`, `inspector1DisplayName` and so on, for the places that are taken. */
export function inspectorFields(
  inspectorAt: (field: InspectorField) => { intId: number; display?: string | null } | undefined,
): InspectorFields {
  const fields = INSPECTOR_FIELDS.flatMap((field) => {
    const inspector = inspectorAt(field);
    return inspector
      ? [
          [`${field}id`, inspector.intId],
          [`${field}DisplayName`, inspector.display ?? undefined],
        ]
      : [];
  });
  return Object.fromEntries(fields);
}

export const partsThatLack = (lacks: Record<UnreadPart, boolean>): UnreadPart[] =>
  (['fees', 'services'] as const).filter((part) => lacks[part]);

/** "Pay at Close" stands first, and once. */
export function payAtCloseFirst(services: readonly NamedService[]): NamedService[] {
  const isPayAtClose = ({ name }: NamedService) => name === PAC_SERVICE_NAME;
  const first = services.find(isPayAtClose);
  return first ? [first, ...services.filter((service) => !isPayAtClose(service))] : [...services];
}

const isHidden = ({ name }: NamedService) => name === OLD_PAC_SERVICE_NAME;

export function orderServiceFields(all: readonly NamedService[]) {
  const services = all.filter((service) => !isHidden(service));
  return {
    orderServices: payAtCloseFirst(services).map(({ name }) => name),
    orderServicesWithId: services,
    hiddenServices: all.filter(isHidden).map(({ id }) => id),
    isPacServiceSelected: services.some(({ name }) => name === PAC_SERVICE_NAME),
  };
}
