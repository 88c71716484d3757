/*
 * Times the loading of two dashboard views beside the bare requests behind them. Preparation runs
 * the work once with a recording `fetch` and hands the recorded requests to the bare side, which
 * sends them all at once and parses the answers.
 */
import {
  appointmentFilterMyCompanyStatusOptions,
  loadMyAppointments,
  loadMyCompanyData,
} from '@/figures/ownerStats';
import { rangesOf } from '@/figures/periods';
import { dayjs } from '@/foundation/format/dates';
import { signIn, startServices } from '../../tests/support/services';
import { figure } from '../figure';

/**
 * Holds the promise, not a flag, so both figures wait for the same start of the services and the
 * same sign-in.
 */
let company: Promise<void> | undefined;

/** The work of a screen beside the bare requests that it sends. */
const opening = (name: string, work: () => Promise<unknown>) =>
  figure({
    name,
    async prepare() {
      console.info = () => undefined;
      company ??= startServices({ scenario: 'large' }).then(() => signIn());
      await company;
      const requests: Parameters<typeof fetch>[] = [];
      const realFetch = globalThis.fetch;
      globalThis.fetch = (input, init) => {
        // Only the address and the headers are kept, so the bare side repeats each request as a
        // GET.
        requests.push([String(input), { headers: init?.headers }]);
        return realFetch(input, init);
      };
      // The real `fetch` comes back even when the work fails; otherwise later requests would still
      // be added to this list.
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
