import type { Privileges } from '@/database/tables/userTable';

export type Privilege =
  | 'CREATE_INSPECTIONS'
  | 'EDIT_INSPECTIONS'
  | 'DELETE_INSPECTIONS'
  | 'CLIENT_AGENT_LIST_ACCESS'
  | 'VIEW_ALL_INSPECTIONS'
  | 'OWNER';

/** Only the number 1 grants a privilege: not "1", true or 2. */
export const hasPrivilege = (privileges: Privileges | null | undefined, name: Privilege): boolean =>
  privileges?.[name] === 1;

/** Whether the "My Company" pages are shown. Unlike `hasPrivilege`, any non-zero number or numeric string counts. */
export const opensCompanyPages = (viewAll: unknown): boolean => Boolean(Number(viewAll));
