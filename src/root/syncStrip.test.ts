import { expect, it } from 'vitest';
import { stripFor } from './syncStrip';

const quiet = { isSyncing: '', isShown: false, isOnline: true, hasFailedBefore: false, held: '' };

it.each([
  ['nothing to tell', {}, 'none'],
  ['a sync in the background', { isSyncing: 'true' }, 'none'],
  ['its end', { isSyncing: 'completed' }, 'none'],
  ['a sync by hand', { isSyncing: 'true', isShown: true }, 'syncing'],
  ['its end', { isSyncing: 'completed', isShown: true }, 'synced'],
  ['idle again', { isSyncing: 'false', isShown: true }, 'none'],
  ['no connection', { isOnline: false, isSyncing: 'true', isShown: true }, 'offline'],
  ['not yet known whether there is one', { isOnline: null, hasFailedBefore: true }, 'none'],
  ['a failure, whatever the connection', { isOnline: false, isSyncing: 'failed' }, 'failed'],
  ['a failure before the restart', { hasFailedBefore: true }, 'failed'],
  ['the same, repaired', { hasFailedBefore: true, isSyncing: 'completed' }, 'none'],
  ['the same without a connection', { hasFailedBefore: true, isOnline: false }, 'offline'],
  ['a change that can’t be sent', { held: 'new', isSyncing: 'completed', isShown: true }, 'held'],
  ['the same once seen', { held: 'seen' }, 'held'],
  ['the same without a connection', { held: 'new', isOnline: false }, 'offline'],
  ['the same beside a failure', { held: 'new', isSyncing: 'failed' }, 'failed'],
])('%s', (_, state, strip) => {
  expect(stripFor({ ...quiet, ...state })).toBe(strip);
});
