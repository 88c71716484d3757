export type SignInResult =
  | { kind: 'ok'; email: string; idToken: string }
  | { kind: 'cancelled' | 'busy' | 'unavailable' }
  | { kind: 'failed'; error: unknown };

/** Sign-in with an account of another provider. */
export interface SignIn {
  google(): Promise<SignInResult>;
  /** Always "unavailable", since no screen offers it. */
  apple(): Promise<SignInResult>;
}
