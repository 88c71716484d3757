import type { UserRow } from '@/database/tables/userTable';

/** The answer to a log-in or a token renewal. Only one with both tokens is a success. */
export interface TokenReply {
  token_type?: string;
  access_token?: string;
  refresh_token?: string;
  expires_in?: string | number;
  username?: string;
}

/** The token reply of the last log-in, as the app keeps it. */
export interface Session {
  tokenType: string;
  accessToken: string;
  refreshToken: string;
  expiresIn: string | number;
  username: string;
}

/** A user as the office service or the local copy gives it; any field may be missing. */
export type OfficeUser = Partial<UserRow>;

export const LOGGED_IN_USER_FIELDS = [
  'id',
  'intId',
  'first',
  'last',
  'display',
  'initials',
  'email',
  'addressLine1',
  'addressLine2',
  'city',
  'zip',
  'county',
  'latitude',
  'longitude',
  'phoneNumber',
  'mobileNumber',
  'faxNumber',
  'isInspector',
  'birthdayMonth',
  'birthdayDay',
  'radon',
  'isOwner',
  'office',
] as const;
export type LoggedInUser = Pick<OfficeUser, (typeof LOGGED_IN_USER_FIELDS)[number]>;

/** A setting of the company or of the office. */
export interface Setting {
  key: string | null;
  value: string | null;
}

/** An entry of an option list. The office sends more fields than are typed here. */
export interface Option {
  id?: string | number | null;
  name?: string | null;
  [field: string]: unknown;
}

/** The option lists of the order forms. The optional ones are absent until the first load. */
export interface OptionLists {
  OPTION_LIST_PACKAGES: Option[];
  OPTION_LIST_SERVICES: Option[];
  FOUNDATION_LIST: Option[];
  INSPECTION_TYPE_LIST: Option[];
  STATE_LIST?: Option[];
  RADON_APPOINTMENT_TYPE_LIST?: { typeId: number; name: string }[];
  EQUIPMENT_FOR_DROP?: Option[];
}
