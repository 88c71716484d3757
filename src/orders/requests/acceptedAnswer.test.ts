import { expect, it } from 'vitest';
import { type ChangeKind, isAccepted } from './acceptedAnswer';

const stored = { id: 'o', orderId: 7 };

it.each<[ChangeKind, unknown, boolean]>([
  ['create', stored, true],
  ['create', { ...stored, error: null, errors: [] }, true],
  ['create', { message: 'Failed to store record.', errors: ['Order exist'] }, false],
  ['create', { message: 'Failed to store record.' }, false],
  ['create', undefined, false],
  ['edit', stored, true],
  ['edit', {}, false],
  ['edit', { message: 'Welcome' }, false],
  ['edit', { errors: ['The date is taken'] }, false],
  ['edit', { errors: { date: 'taken' } }, false],
  ['edit', { error: 'No such order' }, false],
  ['edit', 'Please provide order UUID', false],
  ['edit', null, false],
  ['edit', [], false],
  ['delete', { message: 'Deleted' }, true],
  ['delete', { message: '' }, false],
  ['delete', {}, false],
  ['editSeries', { status: 'Success' }, true],
  ['editSeries', { status: 'failed' }, false],
  ['editSeries', stored, false],
])('%s: %j', (kind, answer, accepted) => {
  expect(isAccepted(answer, kind)).toBe(accepted);
});
