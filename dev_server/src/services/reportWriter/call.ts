import type { Company, Record_, ServiceContext, Upload, Value } from '../../contract.ts';

/** One request to the report-writer service, already signed in. */
export interface ReportCall extends ServiceContext {
  company: Company;
  user: Record_;
  /** The service's time, in UTC. */
  now: string;
  /** The UTC time at the end of the path, or the empty text. */
  since: string;
  query: Record<string, string | string[]>;
  body: Record_;
  files: Record<string, Upload>;
}

/** By name. Each gives the `data` of its answer, or throws `Refused`. */
export type Endpoints = Record<string, (call: ReportCall) => Value>;

/** Nothing is stored, and the answer has this status and `success` false. */
export class Refused extends Error {
  readonly status: number;
  /** Further fields of the envelope. */
  readonly more: Record_;

  constructor(status: number, message: string, more: Record_ = {}) {
    super(message);
    this.status = status;
    this.more = more;
  }
}

export function required(fields: Record_, name: string): string {
  const value = fields[name];
  if (typeof value !== 'string' || !value) throw new Refused(422, `"${name}" is missing`);
  return value;
}

export const settingsOf = ({ store, company }: Pick<ReportCall, 'store' | 'company'>): Record_ =>
  store.find('report-settings', company, {}) ?? {};
