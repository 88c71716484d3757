/*
 * Reads lists that the database already holds. Tags and ratings are parsed from the JSON in
 * `data`, while users come straight from their columns.
 */
import { readRows } from '../database/db';
import type { NarrativeSummary, NarrativeTag } from '../document/types';

export interface ReportUser {
  /** The office user's integer id. */
  user_id: number;
  first_name: string;
  last_name: string;
  full_name: string;
}

/**
 * One row whose `data` is null or cut rejects the whole list, as an empty text is no JSON.
 */
const readLive = async <Item>(table: 'Tags' | 'SummaryRatings'): Promise<Item[]> =>
  (await readRows(table, { deleted_at: null }, ['data'])).map(({ data }) => JSON.parse(data ?? ''));

export const GetNarrativeTags = (): Promise<NarrativeTag[]> => readLive('Tags');

export const GetSummaryRatings = (): Promise<NarrativeSummary[]> => readLive('SummaryRatings');

export const GetAllUsers = async (): Promise<ReportUser[]> =>
  (await readRows('Users', { deleted: 0 }, [
    'user_id',
    'first_name',
    'last_name',
    'full_name',
  ])) as ReportUser[];
