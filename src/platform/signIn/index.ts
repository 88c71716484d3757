import { AuthRequest, exchangeCodeAsync, fetchDiscoveryAsync } from 'expo-auth-session';
import { settings } from '../settings';
import { systemScreens } from '../systemScreens';
import { client } from './client';
import { readClaims } from './readClaims';
import type { SignIn, SignInResult } from './types';

export { readClaims };

async function askProvider(): Promise<SignInResult> {
  const provider = await fetchDiscoveryAsync(settings.signInIssuer);
  if (!provider.authorizationEndpoint) return { kind: 'unavailable' };
  const request = new AuthRequest({
    clientId: client.id,
    redirectUri: client.redirect,
    scopes: ['openid', 'email', 'profile'],
  });
  const answer = await systemScreens.during(() =>
    request.promptAsync({ authorizationEndpoint: provider.authorizationEndpoint }),
  );
  if (answer.type === 'locked') return { kind: 'busy' };
  if (answer.type === 'error' && answer.params.error !== 'access_denied')
    return { kind: 'failed', error: answer.error };
  if (answer.type !== 'success') return { kind: 'cancelled' };

  const { idToken = '' } = await exchangeCodeAsync(
    {
      clientId: client.id,
      redirectUri: client.redirect,
      code: answer.params.code ?? '',
      extraParams: { code_verifier: request.codeVerifier ?? '' },
    },
    provider,
  );
  return { kind: 'ok', email: String(readClaims(idToken).email ?? ''), idToken };
}

export const signIn: SignIn = {
  async google() {
    if (!settings.signInIssuer || !client.id) return { kind: 'unavailable' };
    try {
      return await askProvider();
    } catch (error) {
      return { kind: 'failed', error };
    }
  },
  apple: async () => ({ kind: 'unavailable' }),
};
