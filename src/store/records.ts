export type { Person } from '@/database/queries/peopleLists';

/** The outcome of an operation, for the screen to which the user returns. */
export interface Message {
  /** The operation, such as "editInspection". */
  reference: string;
  success: boolean;
  message: string;
}

/** How a list of the people search is sorted and narrowed. */
export interface FastSearchFilterEntry {
  sort: string;
  types: string[];
  statuses: string[];
}

/** An access code or a condition of an order. */
export interface OrderControl {
  control: string;
  value: string;
}
