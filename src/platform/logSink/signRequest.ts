import { hmac } from '@noble/hashes/hmac.js';
import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';

interface AwsAccess {
  region: string;
  accessKeyId: string;
  secretAccessKey: string;
}

interface PostRequest {
  url: string;
  /** Their names in lower case. */
  headers: Record<string, string>;
  body: string;
}

const hashOf = (text: string) => bytesToHex(sha256(utf8ToBytes(text)));
const keyed = (key: Uint8Array, text: string) => hmac(sha256, key, utf8ToBytes(text));

/**
 * The headers of a POST to an AWS service, signed with Signature Version 4. The address must have no query.
 * The usual packages for this need `crypto.subtle`, which phones lack.
 */
export function signRequest(
  { url, headers, body }: PostRequest,
  service: string,
  { region, accessKeyId, secretAccessKey }: AwsAccess,
  now = new Date(),
): Record<string, string> {
  const { host, pathname } = new URL(url);
  const time = now.toISOString().replace(/[-:]|\.\d+/g, '');
  const signed: Record<string, string> = { ...headers, host, 'x-amz-date': time };
  const names = Object.keys(signed).sort();
  const request = [
    'POST',
    pathname,
    '',
    ...names.map((name) => `${name}:${signed[name]}`),
    '',
    names.join(';'),
    hashOf(body),
  ].join('\n');

  const scope = [time.slice(0, 8), region, service, 'aws4_request'];
  const key = scope.reduce(keyed, utf8ToBytes(`AWS4${secretAccessKey}`));
  const signature = keyed(key, ['AWS4-HMAC-SHA256', time, scope.join('/'), hashOf(request)].join('\n'));
  return {
    ...headers,
    'x-amz-date': time,
    authorization: [
      `AWS4-HMAC-SHA256 Credential=${accessKeyId}/${scope.join('/')}`,
      `SignedHeaders=${names.join(';')}`,
      `Signature=${bytesToHex(signature)}`,
    ].join(', '),
  };
}
