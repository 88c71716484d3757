import type { SignIn, SignInResult } from './types';

let answer: SignInResult = { kind: 'cancelled' };

/** Sets the result of `signIn.google` in a test. */
export function setAnswer(next: SignInResult) {
  answer = next;
}

export const signIn: SignIn = {
  google: async () => answer,
  apple: async () => ({ kind: 'unavailable' }),
};
