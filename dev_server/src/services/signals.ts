import type { Record_, Service } from '../contract.ts';
import { json, notFound } from './answers.ts';

/** Tells the app that it reaches its services. */
export const ping: Service = {
  name: 'ping',
  handle: () => new Response(null, { status: 204, headers: { 'cache-control': 'no-store' } }),
};

export const telemetry: Service = {
  name: 'telemetry',
  handle: async (request, path, { clock, journal }) => {
    const stream = path.slice(1);
    if (request.method !== 'POST' || !stream) return notFound();
    const body = (await request.json()) as Record_ | Record_[];
    for (const entry of Array.isArray(body) ? body : [body])
      journal.add('telemetry', { stream, at: clock.now(), entry });
    return json({});
  },
};
