import { keyValue } from '@/platform/keyValue';
import { Strings } from '../foundation/strings';

export interface Company {
  company_key: string;
  company_name: string;
  /** When the office token is renewed, in UTC. */
  expiry_date: string;
}

/**
 * The company whose reports the device holds. Rejects when it can't be read. If that counted as "none", one company's
 * reports would be kept for the next.
 */
export const notedCompany = async (): Promise<Company | null> =>
  JSON.parse((await keyValue.get(Strings.USER_DATA)) ?? 'null');
