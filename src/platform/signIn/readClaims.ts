import { fromBase64 } from '../base64';

/**
 * The claims of an identity token. Throws when it can't be decoded. The service verifies its signature, not the app.
 */
export function readClaims(idToken: string): Record<string, unknown> {
  const [, payload, signature] = idToken.split('.');
  if (!payload || signature === undefined) throw new Error('This is no identity token');
  const bytes = fromBase64(payload.replace(/-/g, '+').replace(/_/g, '/'));
  const claims: unknown = JSON.parse(new TextDecoder().decode(bytes));
  if (!claims || typeof claims !== 'object') throw new Error('The identity token holds no claims');
  return claims as Record<string, unknown>;
}
