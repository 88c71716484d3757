import { done, NOT_UPDATED, notDone, type Outcome, TRY_AGAIN } from '@/orders/outcome';

/**
 * What in the office's answer confirms a write: the stored record names itself by its `id`, a deletion has a `message`,
 * changes of the schedule and of a series have the status "success", and all others must not have the status "error".
 */
export type Confirmation = 'id' | 'message' | 'success' | 'noError';

type Answer = Record<string, unknown>;

/** False for an empty value, list or record. */
const says = (value: unknown): boolean =>
  typeof value === 'object' && value !== null ? Object.keys(value).length > 0 : Boolean(value);

const CONFIRMS: Record<Confirmation, (answer: Answer) => boolean> = {
  id: ({ id }) => says(id),
  message: ({ message }) => says(message),
  success: ({ status }) => String(status).toLowerCase() === 'success',
  noError: ({ status }) => status !== 'error',
};

export function isRefusal(answer: unknown): boolean {
  const { error, errors } = (answer ?? {}) as Answer;
  return says(error) || says(errors);
}

/**
 * Whether the office service has accepted a change. It also refuses with status 200, so only the content of the answer
 * counts. Without an answer the result is false.
 */
export function isAccepted(answer: unknown, by: Confirmation): boolean {
  if (typeof answer !== 'object' || answer === null || Array.isArray(answer)) return false;
  return !isRefusal(answer) && CONFIRMS[by](answer as Answer);
}

/** The office's messages in an answer that refuses a change, one per line. Empty when it has none. */
export function messagesOf(answer: unknown): string {
  const { errors, error, message } = (answer ?? {}) as Answer;
  const lines = [errors, error, message].map((texts) =>
    [texts]
      .flat()
      .filter((text) => text && typeof text === 'string')
      .join('\n'),
  );
  return lines.find(Boolean) ?? '';
}

export const refusalOf = (answer: unknown): string => messagesOf(answer) || TRY_AGAIN;

/** Undefined when the answer neither confirms nor refuses the change: a gateway may have given it. */
export function verdictOf(answer: unknown, by: Confirmation): Outcome | undefined {
  if (isAccepted(answer, by)) return done();
  const isRefused = isRefusal(answer) || (answer as Answer | null)?.status === 'error';
  return isRefused ? notDone(NOT_UPDATED + refusalOf(answer)) : undefined;
}

/** The office has an order with this UUID already: the answer to an earlier create was lost. */
export const saysOrderExists = (answer: { errors?: string[] } | undefined): boolean =>
  Array.isArray(answer?.errors) && answer.errors.includes('Order exist');
