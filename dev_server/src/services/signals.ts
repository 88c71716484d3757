import type { Record_, Service } from '../contract.ts';
import { json, notFound } from './answers.ts';

/** Tells the app that it reaches its services. */
export const ping: Service = {
  name: 'ping',
  handle: () => new Response(null, { status: 204, headers: { 'cache-control': 'no-store' } }),
};

/** A log line arrives as a JSON text inside the JSON body. */
const lineOf = (message: unknown): string => {
  try {
    const line: unknown = JSON.parse(String(message));
    return typeof line === 'string' ? line : JSON.stringify(line);
  } catch {
    return String(message);
  }
};

export const logs: Service = {
  name: 'logs',
  handle: async (request, path, { journal }) => {
    const [, group = '', stream = ''] = path.split('/');
    const body = (await request.json()) as { events?: { message?: unknown; timestamp?: unknown }[] };
    if (request.method !== 'POST' || !Array.isArray(body.events)) return json({ message: 'No events' }, 400);
    for (const { message, timestamp } of body.events)
      journal.add('log', { group, stream, timestamp: Number(timestamp) || 0, text: lineOf(message) });
    return json({});
  },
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
