import { createHash } from 'node:crypto';
import { beforeEach, expect, it } from 'vitest';
import type { Record_ } from '../contract.ts';
import { createServices, type Services } from '../server.ts';
import { logAccess, signatureOf } from './logs.ts';

let services: Services;
beforeEach(() => {
  services = createServices({ base: 'http://localhost' });
});

const ask = (path: string, init?: RequestInit) =>
  services.handle(new Request(`http://localhost${path}`, init));
const post = (path: string, body: BodyInit, headers: Record<string, string> = {}) =>
  ask(path, { method: 'POST', body, headers });
const form = (fields: Record<string, string>) => new URLSearchParams(fields);

it('lets a client sign the agreement of an order once, and tells the devices of that company', async () => {
  const listen = async (company: string) =>
    (await ask(`/push/stream?token=t&ck=${company}`)).body?.getReader();
  const [own, other] = [await listen('Harborview'), await listen('smallco')];
  const next = async () => new TextDecoder().decode((await own?.read())?.value);
  expect(await next()).toBe(': connected\n\n');

  const order = services.store.find('order', 'harborview', { orderId: 1008 }) ?? {};
  const address = `/office/harborview/my-inspection/agreement/${String(order.id)}`;
  expect(await (await ask(address)).text()).toContain('Sign</button>');
  const signed = await (await post(address, form({ name: '<b>Ada</b>' }))).text();
  expect(signed).toContain('Thank you, &#60;b&#62;Ada&#60;/b&#62;');
  expect(services.store.find('order', 'harborview', { orderId: 1008 })).toMatchObject({ hasSignature: true });
  expect(
    services.store.rows(
      'SELECT "isSigned", "statusText" FROM pac WHERE company = ? AND "orderId" = ?',
      'harborview',
      1008,
    ),
  ).toEqual([expect.objectContaining({ isSigned: 1, statusText: 'Signed' })]);

  const data = { title: 'Order Updated --->', orderUUID: order.id };
  expect(await next()).toBe(`data: ${JSON.stringify({ data })}\n\n`);
  await other?.read();
  const silence = new Promise((resolve) => setTimeout(resolve, 20, 'silence'));
  expect(await Promise.race([other?.read(), silence])).toBe('silence');
  await Promise.all([own?.cancel(), other?.cancel()]);
});

it('gives an identity token only to whoever began the sign-in', async () => {
  const verifier = 'a-verifier-that-only-the-app-knows-0123456789';
  const redirect_uri = 'qav://signed-in';
  const begin = async () => {
    const query = form({
      client_id: 'qav',
      redirect_uri,
      response_type: 'code',
      state: 's1',
      code_challenge: createHash('sha256').update(verifier).digest('base64url'),
      code_challenge_method: 'S256',
      account: 'anna@example.com',
    });
    const answer = await ask(`/oidc/authorize?${query}`);
    const back = new URL(answer.headers.get('location') ?? '');
    expect([back.protocol, back.searchParams.get('state')]).toEqual(['qav:', 's1']);
    return back.searchParams.get('code') ?? '';
  };
  const exchange = async (code: string, code_verifier: string) =>
    (await post('/oidc/token', form({ code, code_verifier, redirect_uri, client_id: 'qav' }))).json();

  const code = await begin();
  const { id_token } = await exchange(code, verifier);
  const claims = JSON.parse(Buffer.from(id_token.split('.')[1], 'base64url').toString());
  expect(claims).toMatchObject({ email: 'anna@example.com', aud: 'qav', iss: 'http://localhost/oidc' });
  expect(await exchange(code, verifier)).toEqual({ error: 'invalid_grant' });
  expect(await exchange(await begin(), 'a guess')).toEqual({ error: 'invalid_grant' });
  const script = form({
    redirect_uri: 'javascript:alert(1)',
    code_challenge: 'x',
    code_challenge_method: 'S256',
  });
  expect((await ask(`/oidc/authorize?${script}`)).status).toBe(400);
});

it('exchanges a log-in for one of the report writer', async () => {
  const config = await (await ask('/remote-config')).json();
  const login = async (ck: string, username: string) =>
    (await (await post('/auth/authorize', form({ ck, username, password: 'password' }))).json()).access_token;
  const exchange = async (fields: Record<string, string>): Promise<Record_> => {
    const body = new FormData();
    for (const [name, value] of Object.entries(fields)) body.append(name, value);
    const answer = await post('/rw/public/index.php/api//get-access-token', body, {
      Authorization: 'Bearer null',
    });
    return { status: answer.status, ...((await answer.json()) as Record_) };
  };
  const fields = {
    parent_company_token: config.RW_parent_company_token,
    company_key: 'harborview',
    qav_access_token: await login('harborview', 'anna@example.com'),
  };
  expect(await exchange({ ...fields, parent_company_token: 'x' })).toMatchObject({
    status: 403,
    success: false,
  });
  expect(await exchange({ ...fields, company_key: 'smallco' })).toMatchObject({
    status: 403,
    success: false,
  });
  const { data: token, ...envelope } = await exchange(fields);
  expect(envelope).toEqual({ status: 200, success: true, message: '', status_code: '200' });

  const check = (authorization: string) =>
    post('/rw/public/index.php/api/check-inspections-exist', '{"guids":["g1"]}', { authorization });
  expect(await (await check(`Bearer ${String(token)}`)).json()).toMatchObject({
    data: [{ guid: 'g1', isRWDataPresent: false }],
  });
  expect((await check(`Bearer ${fields.qav_access_token}`)).status).toBe(401);
});

it('sends a new password that replaces the old one, and says nothing about who has an account', async () => {
  const page = '/office/harborview/welcome/password?renderWebView=1';
  const answers = ['carl@example.com', 'nobody@example.com'].map(async (email) =>
    (await (await post(page, form({ email }))).text()).replace(email, ''),
  );
  const [known, unknown] = await Promise.all(answers);
  expect(known).toBe(unknown);
  const shown = await (await ask('/dev')).text();
  const password = /Your new password is ([\w-]+)/.exec(shown)?.[1] ?? '';
  const login = (secret: string) =>
    post('/auth/authorize', form({ ck: 'harborview', username: 'carl@example.com', password: secret }));
  expect([(await login(password)).status, (await login('password')).status]).toEqual([200, 401]);
});

it('suggests addresses that fit what is typed, and none for an empty text', async () => {
  const places = async (text: string) => {
    const answer = await ask(
      `/geo/geocoding/v5/mapbox.places/${encodeURIComponent(text)}.json?limit=5&access_token=t`,
    );
    return (await answer.json()).features.map((feature: { place_name: string }) => feature.place_name);
  };
  expect(await places('')).toEqual([]);
  expect(await places('120 oak st')).toEqual(['120 Oak Street, Austin, Texas 78701, United States']);
  expect(await places('7 Nowhere Road')).toEqual([expect.stringMatching(/^7 Nowhere Road, Austin, Texas/)]);
});

it('escapes what others sent on the page for developers', async () => {
  const line = '<script>alert(1)</script>';
  const body = JSON.stringify({
    logGroupName: 'qav-mobile-app',
    logStreamName: 'general',
    logEvents: [{ message: JSON.stringify(line), timestamp: Date.now() }],
  });
  const time = new Date().toISOString().replace(/[-:]|\.\d+/g, '');
  const headers = { 'x-amz-date': time, 'x-amz-target': 'Logs_20140328.PutLogEvents' };
  const signed = 'host;x-amz-date;x-amz-target';
  const request = new Request('http://localhost/logs', { method: 'POST', headers });
  const scope = `${logAccess.id}/${time.slice(0, 8)}/${logAccess.region}/logs/aws4_request`;
  const signature = signatureOf(request, body, signed);
  const authorization = `AWS4-HMAC-SHA256 Credential=${scope}, SignedHeaders=${signed}, Signature=${signature}`;
  expect((await post('/logs', body, { ...headers, authorization })).status).toBe(200);
  const page = await (await ask('/dev')).text();
  expect(page).not.toContain(line);
  expect(page).toContain('&#60;script&#62;alert(1)');
});

it('shows requests and waiting faults on the page for developers, without the pings', async () => {
  await ask('/rw/V3/update_inspection_templates_data');
  await ask('/ping');
  await post('/dev/faults', JSON.stringify({ fault: 'lost-answer', match: { path: '/order' } }));
  const page = await (await ask('/dev')).text();
  expect(page).toContain('<b>rw/V3/update_inspection_templates_data</b>');
  expect(page).toContain('<b>lost-answer</b> /order');
  expect(page).not.toContain('<b>ping');
});
