import { asRecords } from '@/foundation/lists';
import { getFastSearchPeopleUrl, getInspectionFilterUrl } from '@/foundation/office/apiClient';
import { officeGet, queryOf, reject } from '@/foundation/office/officeRequest';
import { settings } from '@/platform/settings';
import type { PeopleLabel, PersonKind } from './personRequests';

export interface PeopleSearchRecord {
  uuid?: string;
  name?: string;
  email?: string;
  phone?: string;
  type: PersonKind;
  photo_key?: string;
  photo_bin?: string;
  photo_file?: string;
}

interface PeopleQuery {
  kind: PersonKind;
  search?: string;
  sort?: string;
  /** Names of labels. */
  types?: readonly string[];
}

const PAGE_SIZE = 50;

/** One page, counted from 0. Rejects when it fails: an empty page means the end of the list. */
export const fastSearchPeople = (
  { kind, search = '', sort = '', types = [] }: PeopleQuery,
  page = 0,
): Promise<PeopleSearchRecord[]> => {
  const query = queryOf({
    search,
    limit: PAGE_SIZE,
    skip: page * PAGE_SIZE,
    searchType: `${kind}s`,
    sort,
    'types[]': types,
  });
  return officeGet('fastSearchPeople', (key) => `${getFastSearchPeopleUrl(key)}?${query}`, {
    onFailure: reject,
    read: ({ data }) => asRecords<PeopleSearchRecord>(data),
  });
};

/** The first agents and then the first clients that a text finds. */
export async function searchQuery({ search }: { search: string }): Promise<PeopleSearchRecord[]> {
  const find = async (kind: PersonKind) =>
    (await fastSearchPeople({ kind, search })).map((record) => ({ ...record, type: kind }));
  return (await Promise.all([find('agent'), find('client')])).flat();
}

/** Without the nameless, and each once: somebody added at the office meanwhile shifts the later pages. */
export function shownPeople(records: readonly PeopleSearchRecord[]): PeopleSearchRecord[] {
  const seen = new Set<string>();
  return records.filter(({ uuid, name, email, type }) => {
    if (!(name || email) || (type !== 'agent' && type !== 'client') || (uuid && seen.has(type + uuid)))
      return false;
    seen.add(type + uuid);
    return true;
  });
}

const labelsOf = (kind: PersonKind, name: string, logText?: string) => (): Promise<PeopleLabel[]> =>
  officeGet(name, (key) => `${getInspectionFilterUrl(key)}/${kind}-category`, {
    onFailure: reject,
    read: asRecords<PeopleLabel>,
    logText,
  });

export const getAgentLabel = labelsOf('agent', 'getAgentLabel', 'getAgents api call error =>');
export const getClientLabel = labelsOf('client', 'getClientLabel');

/** Empty when the person has no photo. */
export const getAgentPhotoUrl = (
  { photo_key: key, photo_bin: bin, photo_file: file }: PeopleSearchRecord,
  width: number,
): string =>
  key && bin && file ? `${settings.photos}/api/v3/jpeg?${queryOf({ key, bin, file, width })}` : '';
