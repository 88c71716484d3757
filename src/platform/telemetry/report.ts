import { device } from '../device';
import { settings } from '../settings';
import { createSender, type Stream } from './sender';

interface Account {
  address?: string;
  /** Identifies the deployment's account at the service. */
  key?: string;
}

const accounts = new Map<Stream, Account>();

export const setAccount = (stream: Stream, account: Account) => void accounts.set(stream, account);

const sender = createSender(async (stream, entries, leaving) => {
  const { address = '', key } = accounts.get(stream) ?? {};
  const url = address || (settings.telemetry && `${settings.telemetry}/${stream}`);
  if (!url) return;
  const body = JSON.stringify(entries);
  await fetch(url, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json', ...(key && { Authorization: `Bearer ${key}` }) },
    body,
    // lets the request outlive the page; browsers take only small ones
    keepalive: leaving && body.length < 50_000,
  });
});

device.onActive((active) => {
  if (!active) sender.leave();
});

export const report = sender.send;
