import type { SignIn, SignInResult } from './types';

let answer: SignInResult = { kind: 'cancelled' };

/** What the other provider says in a test. */
export function setAnswer(next: SignInResult) {
  answer = next;
}

export const signIn: SignIn = {
  google: async () => answer,
  apple: async () => ({ kind: 'unavailable' }),
};
