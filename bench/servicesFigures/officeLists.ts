/*
 * Times the office's long lists against the large company: two dashboard views beside their bare
 * requests, and the 40th page of a search beside the 2nd. The three figures share one start of the
 * services and one sign-in. The dashboard figures record their requests in a trial run, whereas
 * the search figure collects its earlier pages one by one, since each request builds on the page
 * before.
 */
import {
  appointmentFilterMyCompanyStatusOptions,
  loadMyAppointments,
  loadMyCompanyData,
} from '@/figures/ownerStats';
import { rangesOf } from '@/figures/periods';
import { dayjs } from '@/foundation/format/dates';
import type { SearchFilters } from '@/orders/search/fastSearch';
import { listedAppointments, type ResultPage } from '@/orders/search/resultPages';
import { resultRows } from '@/orders/search/resultRows';
import { signIn, startServices } from '../../tests/support/services';
import { figure } from '../figure';

let company: Promise<void> | undefined;

function meetLargeCompany(): Promise<void> {
  console.info = () => undefined;
  // Later callers get the first caller's promise, so the services are started once.
  company ??= startServices({ scenario: 'large' }).then(() => signIn());
  return company;
}

/** The work of a screen beside the bare requests that it sends. */
const opening = (name: string, work: () => Promise<unknown>) =>
  figure({
    name,
    async prepare() {
      await meetLargeCompany();
      const requests: Parameters<typeof fetch>[] = [];
      const realFetch = globalThis.fetch;
      globalThis.fetch = (input, init) => {
        requests.push([String(input), { headers: init?.headers }]);
        return realFetch(input, init);
      };
      // Recording ends with the trial run, even a failed one, so the measured rounds use the real
      // `fetch`.
      await work().finally(() => {
        globalThis.fetch = realFetch;
      });
      return requests;
    },
    work,
    bare: (requests) => Promise.all(requests.map(async (request) => (await fetch(...request)).json())),
  });

export const appointments = opening("Dashboard: a quarter's appointments", () =>
  loadMyAppointments({
    ...rangesOf('quarter', dayjs()).current,
    kinds: appointmentFilterMyCompanyStatusOptions.map(({ value }) => value),
  }),
);

export const fullMetrics = opening("Dashboard: a year's full metrics", () => loadMyCompanyData('year'));

const filters: SearchFilters = {
  searchText: '',
  status: 'all',
  orderStatus: 'scheduled',
  dateFilter: 'all',
  userIds: [],
};

/** From the request to the list's rows. */
async function withNextPage(pages: ResultPage[]): Promise<ResultPage[]> {
  // The last page tells the request where to go on; with no pages yet it is undefined, which asks
  // for the first. The result is a new array, so the prepared 39 pages stay 39 and each round asks
  // for the 40th again.
  const all = [...pages, (await listedAppointments(filters, pages.at(-1))) as ResultPage];
  // The rows are built for their cost alone; nobody reads them here.
  resultRows(all);
  return all;
}

// The first page also brings the upcoming rows, so the second is the first of its kind.
export const fortiethPage = figure({
  name: 'Search results: 40th past page beside the 2nd',
  times: 10,
  async prepare() {
    await meetLargeCompany();
    let pages: ResultPage[] = [];
    // Each turn adds one page, so the loop makes 39 requests in sequence.
    while (pages.length < 39) pages = await withNextPage(pages);
    return pages;
  },
  work: withNextPage,
  // With only the first page given, the same function fetches the 2nd, so the difference shows
  // what the 38 further pages cost.
  bare: (pages) => withNextPage(pages.slice(0, 1)),
});
