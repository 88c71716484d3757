import { expect, it } from 'vitest';
import { type Confirmation, isAccepted } from './acceptedAnswer';

const stored = { id: 'o', orderId: 7 };

it.each<[Confirmation, unknown, boolean]>([
  ['id', stored, true],
  ['id', { ...stored, error: null, errors: [] }, true],
  ['id', { message: 'Failed to store record.', errors: ['Order exist'] }, false],
  ['id', { message: 'Failed to store record.' }, false],
  ['id', undefined, false],
  ['id', stored, true],
  ['id', {}, false],
  ['id', { message: 'Welcome' }, false],
  ['id', { errors: ['The date is taken'] }, false],
  ['id', { errors: { date: 'taken' } }, false],
  ['id', { error: 'No such order' }, false],
  ['id', 'Please provide order UUID', false],
  ['id', null, false],
  ['id', [], false],
  ['message', { message: 'Deleted' }, true],
  ['message', { message: '' }, false],
  ['message', {}, false],
  ['success', { status: 'Success' }, true],
  ['success', { status: 'failed' }, false],
  ['success', stored, false],
])('%s: %j', (by, answer, accepted) => {
  expect(isAccepted(answer, by)).toBe(accepted);
});
