import { fromBase64 } from '../base64';

/** What an identity token says; throws when it cannot be decoded. It is the service that verifies it. */
export function readClaims(idToken: string): Record<string, unknown> {
  const [, payload, signature] = idToken.split('.');
  if (!payload || signature === undefined) throw new Error('This is no identity token');
  const bytes = fromBase64(payload.replace(/-/g, '+').replace(/_/g, '/'));
  const claims: unknown = JSON.parse(new TextDecoder().decode(bytes));
  if (!claims || typeof claims !== 'object') throw new Error('The identity token holds no claims');
  return claims as Record<string, unknown>;
}
