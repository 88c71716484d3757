import * as names from '@/database/schema';
import { ADDRESS } from '@/people/personValues';
import type { CreateOrderRequestType, PersonDetails } from './orderBody';

/** The request's keys for access codes and answers, by the names of their controls. */
export const CONTROL_FIELDS = {
  [names.CODE_GATE_CODE]: 'gateCode',
  [names.CODE_ALARM_CODE]: 'alarmCode',
  [names.CODE_LOCKBOX_CODE]: 'lockboxCode',
  [names.CODE_UTILITIES_ON]: 'utilitiesOn',
  [names.CODE_CLIENT_ATTENDING]: 'clientAttending',
  [names.CODE_OCCUPIED]: 'occupied',
} as const satisfies Record<string, keyof CreateOrderRequestType>;

/** The office keeps these when a request leaves them out, so one that the user emptied is sent as "". */
export const CLEARABLE_FIELDS = [...Object.values(CONTROL_FIELDS), 'orderTypeId', 'addressLine2'] as const;

/** When one of these changes, the stored latitude and longitude are wrong. */
export const PLACE_FIELDS = ['addressLine1', 'city', 'state', 'zip'] as const;

export const TITLE_FIELDS = [
  'titleId',
  'titleName',
  'titleEmail',
  'titleContact',
  'titleAddress1',
  'titleAddress2',
  'titleCity',
  'titleZip',
  'titlePhone',
  'titleStateId',
] as const satisfies readonly (keyof CreateOrderRequestType)[];

export const FURTHER_PHONES = ['mobilePhone2', 'mobilePhone3'] as const;
export const ADDRESS_AND_NOTES = [...ADDRESS, 'notes'] as const;

/** Those of the fields that have a value. */
export const filledFields = <Key extends keyof PersonDetails>(
  person: PersonDetails | null | undefined,
  keys: readonly Key[],
) =>
  Object.fromEntries(keys.flatMap((key) => (person?.[key] ? [[key, person[key]]] : []))) as {
    [Field in Key]?: NonNullable<PersonDetails[Field]>;
  };

/** Of several rows of one control, the first with a value is used. Codes stay texts, since 0455 is not 455. */
export function controlFields(
  rows: readonly { control: string; value: string | null }[],
): Partial<CreateOrderRequestType> {
  const fields: Partial<CreateOrderRequestType> = {};
  for (const { control, value } of rows) {
    const field = CONTROL_FIELDS[control as keyof typeof CONTROL_FIELDS];
    if (field && value) fields[field] ??= value;
  }
  return fields;
}
