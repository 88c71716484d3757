import { flag, integer, key, localId, real, reference, smallNumber, text } from '@/database/columns';
import { db, type Row, type Tx } from '@/database/db';
import { officeTable, reader } from '@/database/officeTable';
import { TABLE_USER } from '@/database/schema';
import { fetchOfficeNames, type OfficeName } from '@/database/tables/company/companyOfficeTable';
import { getUserIntId } from '@/foundation/storage/sessionGetters';

export const USER_TABLE_STRUCTURE = [
  localId,
  key(integer('intId')),
  key(text('id')),
  text('privileges', {
    resolve: true,
    insertQuery: ({ privileges }) => (privileges ? JSON.stringify(privileges) : null),
  }),
  reference('office'),
  text('display'),
  text('first'),
  text('last'),
  text('initials'),
  text('email'),
  text('addressLine1'),
  text('addressLine2'),
  text('city'),
  text('zip'),
  text('county'),
  real('latitude'),
  real('longitude'),
  text('phoneNumber'),
  text('mobileNumber'),
  text('faxNumber'),
  flag('isInspector'),
  text('calendarBackgroundColor'),
  text('calendarForegroundColor'),
  smallNumber('birthdayMonth'),
  smallNumber('birthdayDay'),
  flag('denyFeeVisibility'),
  flag('isOwner'),
  flag('isManager'),
  flag('isCallCenter'),
  flag('isOfficeStaff'),
  flag('isMarketingStaff'),
  flag('isThirdParty'),
  flag('radon'),
];

const asStored = reader(USER_TABLE_STRUCTURE);

/** 1 grants the privilege of that name. */
export type Privileges = Record<string, number>;

export type UserRow = Omit<ReturnType<typeof asStored>[number], 'office' | 'privileges'> & {
  office: OfficeName | null;
  privileges: Privileges | null;
};

const parsePrivileges = (stored: unknown): Privileges | null =>
  typeof stored === 'string' && stored ? JSON.parse(stored) : null;

async function getUsers(rows: Row[], on: Tx): Promise<UserRow[]> {
  const offices = await fetchOfficeNames([...new Set(rows.map((row) => row.office))], on);
  const byId = new Map(offices.map((office) => [office.id, office]));
  return asStored(rows).map((user, i) => ({
    ...user,
    office: byId.get(rows[i]?.office as string) ?? null,
    privileges: parsePrivileges(rows[i]?.privileges),
  }));
}

const users = officeTable({
  name: TABLE_USER,
  columns: USER_TABLE_STRUCTURE,
  logWord: 'user',
  toRecords: getUsers,
});

export const smartInsertUser = users.smartInsert;
export const fetchAllUsersOffline = users.all();
export const fetchUserById = users.by<string>('id');
export const fetchUserByIntId = users.by<number>('intId');

const fetchOne = async (column: string, intId: number, on: Tx = db) =>
  (await on.run(`SELECT ${column} AS value FROM ${TABLE_USER} WHERE intId = ? LIMIT 1`, [intId])).rows[0]
    ?.value;

export const fetchUserBackgroundColorById = async (intId: number, on?: Tx): Promise<string | undefined> =>
  ((await fetchOne('calendarBackgroundColor', intId, on)) as string | null | undefined) ?? undefined;

/** Whether fees are hidden from the signed-in user, as 1 or 0. */
export const fetchUserDenyFeeVisibility = async (on?: Tx): Promise<number | undefined> =>
  (await fetchOne('denyFeeVisibility', await getUserIntId(), on)) as number | undefined;

/** The signed-in user's privilege of that name. */
export const fetchUserViewAllInspections = async (name: string, on?: Tx): Promise<number | undefined> =>
  parsePrivileges(await fetchOne('privileges', await getUserIntId(), on))?.[name];
