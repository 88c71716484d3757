import { beforeEach, expect, it } from 'vitest';
import { createClock } from '../../clock.ts';
import type { Record_ } from '../../contract.ts';
import { masterNamed } from '../../seed/reportWriter/library.ts';
import { createServices } from '../../server.ts';
import { issueTokens } from '../../tokens.ts';
import { parentCompanyToken } from '../remoteConfig.ts';
import { stampOf } from './stamps.ts';

const start = '2026-05-14 10:00:00';
const { handle, store, clock } = createServices({ clock: createClock(start), scenario: 'empty' });
const [pull, push, setUp] = [
  'get_inspection_templates_data',
  'update_inspection_templates_data',
  'setup_inspection_template',
].map((name) => `V3/${name}`) as [string, string, string];
const orderGuid = (number: number) => `0000${number}-874e-4001-8000-5eed00000000`;
const [running, later, tomorrow] = [orderGuid(1001), orderGuid(1002), orderGuid(1003)];
const stamp = '2026-05-14 09:00:00';
let token = '';

const get = (path: string, headers = {}) =>
  handle(new Request(new URL(path, 'http://services'), { headers }));
const control = async (path: string, body: object) =>
  (
    await handle(new Request(`http://services/dev/${path}`, { method: 'POST', body: JSON.stringify(body) }))
  ).json();

async function ask(name: string, body?: object) {
  const sent = body && { method: 'POST', body: body instanceof FormData ? body : JSON.stringify(body) };
  const headers = { authorization: `Bearer ${token}` };
  const answer = await handle(
    new Request(`http://services/rw/public/index.php/api/${name}`, { headers, ...sent }),
  );
  return { status: answer.status, ...(await answer.json()) };
}
const read = async (guid: string, since = '') => (await ask(`${pull}/${since}`, { guid })).data;

function formOf(fields: Record<string, string | File>): FormData {
  const form = new FormData();
  for (const [name, value] of Object.entries(fields)) form.append(name, value);
  return form;
}

async function signIn(company_key: string, email: string) {
  const user = store.find('user', company_key, { email })!;
  const qav_access_token = issueTokens(store, company_key, user, clock).access_token;
  const fields = { parent_company_token: parentCompanyToken, company_key, qav_access_token };
  token = (await ask('get-access-token', formOf(fields))).data;
}

beforeEach(async () => {
  await control('reset', { now: start });
  await signIn('harborview', 'anna@example.com');
});

it('shows a report to its own company only, and says 404 where there is none', async () => {
  expect(await read(running)).toMatchObject({
    order_id: 1001,
    status: 3,
    bucket_url: 'http://services/rw/media/',
  });
  expect(await ask(pull, { guid: tomorrow })).toMatchObject({ status: 404, success: false });
  await signIn('harborview-test', 'owner@example.com');
  expect(await ask(pull, { guid: running })).toMatchObject({ status: 404, success: false });
});

it('sets templates up once, all or none, with the nodes and stamps of their masters', async () => {
  const entry = (template_guid: string, name: string) => ({
    template_guid,
    master_template_guid: masterNamed(name).uuid,
  });
  const templates = [entry('one', 'Residential'), entry('two', 'Roof and Attic')];
  const refusal = await ask(setUp, {
    guid: tomorrow,
    templates: [...templates, entry('three', 'Attic Check')],
  });
  expect(refusal).toMatchObject({
    status: 422,
    message: 'The template "Attic Check" is no longer available.',
  });
  expect((await ask('check_inspection_exists', { guid: tomorrow })).data).toBeNull();

  const { data } = await ask(setUp, { guid: tomorrow, templates });
  expect((await ask(setUp, { guid: tomorrow, templates })).data).toEqual(data);
  const [first, second] = data.inspectiontemplates;
  expect([first.template_guid, first.order, second.template_guid, second.order]).toEqual([
    'one',
    1,
    'two',
    2,
  ]);
  expect(first.categories[0].lines).toEqual((masterNamed('Residential').categories as Record_[])[0]?.lines);
  expect(second.categories[0].prompt).toBe('Roof Surface');
  expect(JSON.stringify(data)).not.toContain('"optional":1');
  expect(data.inspectorFlagList).toHaveLength(2);
  expect(data).not.toHaveProperty('cover_photo');
});

it('answers a pull with what was received since, whenever it was entered', async () => {
  const whole = await read(running);
  const { template_guid, categories } = whole.inspectiontemplates[0];
  const { uuid, lines } = categories.at(-2);
  const body = {
    guid: running,
    inspectiontemplates: [
      { template_guid, categories: [{ uuid, lines: [{ ...lines[0], prompt: 'Stove' }] }] },
    ],
  };
  const rename = () =>
    control('act', { as: 'ben@example.com', service: 'rw', method: 'POST', path: `/${push}`, body });
  await rename();
  const changes = await read(running, stampOf(start));
  expect(changes.inspectiontemplates).toMatchObject([
    { name: 'Residential', categories: [{ uuid, lines: [{ prompt: 'Stove' }, ...lines.slice(1)] }] },
  ]);
  expect(changes).not.toHaveProperty('cover_photo');

  clock.set('2026-05-14 10:05:00');
  await rename();
  await ask(push, await read(running));
  const { cover_photo, ...rest } = whole;
  expect(await read(running, stampOf(clock.now()))).toEqual({
    ...rest,
    inspectiontemplates: [],
    inspectorFlagList: [],
  });
});

it('completes an item only at the place that its upload names, whether it or its file comes first', async () => {
  const item = { id: 'a', name: 'flue #2.jpg', online: 'offline', updated_at: stamp };
  const body = (one: Record_) => {
    const line_input_controls = [
      { uuid: 'm', type: 'Media', data: [one, { ...one, id: 'still to come' }], updated_at: stamp },
      { uuid: 'n', type: 'Nameplate', data: { image: one }, updated_at: stamp },
    ];
    const template = {
      template_guid: 't',
      categories: [{ uuid: 'c', lines: [{ uuid: 'l', line_input_controls }] }],
      pdf_data: [{ merge_id: 's', type: 'Signature/Any', value: one, updated_at: stamp }],
    };
    return { cover_photo: one, attachments: [one], inspectiontemplates: [template] };
  };
  const inLine = { template_guid: 't', category_id: 'c', line_id: 'l', img_type: 'details' };
  const inForm = { template_guid: 't', category_id: 'General', img_type: 'sign' };
  const upload = (inspection_guid: string, place: Record<string, string>) =>
    ask(
      'V1/upload_media_for_inspection_template',
      formOf({
        image: new File(['picture'], item.name, { type: 'image/jpg' }),
        video_thumbnail: new File(['small'], 'a.jpg', { type: 'image/jpg' }),
        inspection_guid,
        ...place,
        img_object: JSON.stringify(item),
      }),
    );
  const uploadAll = async (guid: string) => {
    for (const place of [{}, inLine, inForm]) await upload(guid, place);
  };
  await uploadAll('file first');
  for (const guid of ['file first', 'item first']) await ask(push, { guid, ...body(item) });
  await upload('item first', { ...inLine, line_id: 'copied line' });
  expect(JSON.stringify(await read('item first'))).not.toContain('"online":"online"');
  await uploadAll('item first');

  for (const guid of ['file first', 'item first']) {
    const report = await read(guid);
    const secondLater = { updated_at: '2026-05-14 09:00:01' };
    const done = { online: 'online', ...secondLater };
    const { categories, pdf_data } = report.inspectiontemplates[0];
    expect(report).toMatchObject({ cover_photo: done, attachments: [done] });
    expect(pdf_data).toMatchObject([{ value: done, ...secondLater }]);
    expect(categories[0].lines[0].line_input_controls).toMatchObject([
      { data: [done, { online: 'offline' }], updated_at: stamp },
      { data: { image: done }, ...secondLater },
    ]);
    const { onlineUrl, thumbnail } = report.cover_photo;
    expect(await (await get(report.bucket_url + thumbnail)).text()).toBe('small');
    const part = await get(report.bucket_url + onlineUrl, { range: 'bytes=3-' });
    expect([part.status, part.headers.get('content-range'), await part.text()]).toEqual([
      206,
      'bytes 3-6/7',
      'ture',
    ]);

    await uploadAll(guid);
    await ask(push, { guid, ...body(item) });
    expect(await read(guid)).toEqual(report);
    await ask(push, {
      guid,
      cover_photo: { ...item, name: 'edited.jpg', updated_at: '2026-05-14 09:30:00' },
    });
    expect((await read(guid)).cover_photo.online).toBe('offline');
  }
});

it('completes a library entry, not its copies, and creates an entry that is missing', async () => {
  const entry = { id: 'e', uuid: 'f', name: 'a.jpg', online: 'offline', times_used: 1, updated_at: stamp };
  await ask(push, {
    guid: later,
    report_media_library_files: [entry],
    cover_photo: { ...entry, id: 'copy' },
  });
  const fileToUpload = new File(['picture'], 'a.jpg', { type: 'image/jpg' });
  for (const fileGuid of ['f', 'unknown']) {
    await ask(
      'media-lib-file-upload',
      formOf({ inspectionGuid: later, fileGuid, fileToUpload, thumbnail: fileToUpload }),
    );
  }
  const { report_media_library_files: files, cover_photo } = await read(later);
  expect(files).toMatchObject([
    {
      uuid: 'f',
      online: 'online',
      times_used: 1,
      media_type: 'image/jpg',
    },
    { uuid: 'unknown', online: 'online', times_used: 0, uploaded_by: 12, filetype: 'image' },
  ]);
  expect(cover_photo.online).toBe('offline');
});

it('copies a comment that was saved to its template into the master, once and without photos', async () => {
  const { template_guid, categories } = (await read(running)).inspectiontemplates[0];
  const comment = { uuid: 'new', add_to_template: true, is_selected: 1 };
  const comments = [
    { ...comment, comment_input_controls: [{ uuid: 'm', type: 'Media', data: [{ id: 'a' }] }] },
  ];
  const category = {
    uuid: categories[1].uuid,
    lines: [{ uuid: 'copy', parent_uuid: categories[1].lines[0].uuid, comments }],
  };
  await control('faults', { match: { service: 'rw', path: `/${push}` }, fault: 'twice' });
  await ask(`${push}/${stamp}`, {
    guid: running,
    inspectiontemplates: [{ template_guid, categories: [category] }],
  });
  const { data } = (await ask(`V2/get_template_list_for_offline/${stampOf(start)}`)).data;
  expect(data).toMatchObject([{ name: 'Residential' }]);
  expect(data[0].categories[1].lines[0].comments.filter(({ uuid }: Record_) => uuid === 'new')).toMatchObject(
    [{ is_selected: 0, comment_input_controls: [{ data: [] }] }],
  );
  expect(await (await get(`/dev/requests?service=rw&path=/${push}`)).json()).toMatchObject([
    { user: 'anna@example.com' },
  ]);
});

it('keeps the comment library, and counts generated comments down', async () => {
  const comment = { uuid: 'mine', tag_ids: [3], comment_dropdowns: [{ dropdowns_values: ['a'] }] };
  for (const title of ['First', 'Second']) await ask('add-new-cl-comment', { ...comment, title });
  expect((await ask(`get-comment-library-list/${stampOf(start)}`)).data.data).toMatchObject([
    {
      title: 'Second',
      tags: [{ tag: { name: 'Roof' } }],
      comment_dropdowns: [{ dropdowns_values: { values: ['a'] } }],
    },
  ]);
  const lastPage = (await ask('get-comment-library-list/?page=3')).data;
  expect([lastPage.last_page, lastPage.data.length]).toEqual([3, 51]);

  const generate = () => ask('generate-comment', { title: 'Split boot', categoryName: 'Roof' });
  for (let left = 19; left >= 0; left--) expect((await generate()).data.limitLeft).toBe(left);
  expect(await generate()).toMatchObject({ success: false, limitLeft: 0, quotaLimit: 20 });
});

it('completes the order with its report, and refuses until the order is there', async () => {
  const complete = (guid: string, send_report: number) =>
    ask('mark-qav-complete', { order_id: guid, inspection_guid: guid, send_report });
  const count = (entity: string) => store.list(entity, 'harborview', { orderId: 1001 }).length;
  const [files, mails] = [count('order-file'), count('email-event')];
  expect(await complete('booked offline', 1)).toMatchObject({ status: 404, success: false });
  await complete(running, 0);
  expect((await complete(running, 1)).data).toEqual({ red_sync_enable: true });
  expect([count('order-file'), count('email-event')]).toEqual([files + 1, mails + 1]);
  expect(store.find('order', 'harborview', { id: running })).toMatchObject({
    completedByUser: 12,
    reportNumber: '1001',
  });
  expect(await read(running, '2030-01-01 00:00:00')).toMatchObject({
    status: 6,
    publish_date: expect.any(String),
  });
});

it('finds orders to import from: drafts, and those that have or had a report', async () => {
  const search = async (text: string, page = 1) =>
    (await ask(`company-order?page=${page}&rows_per_page=10&search=${text}`)).data.data;
  expect(await search('1004')).toMatchObject([{ status: 'Draft' }]);
  expect(await search('1005')).toMatchObject([{ orderGuid: orderGuid(1005), state: 'TX' }]);
  expect(await read(orderGuid(1005))).toBeNull();
  expect(await search('1003')).toEqual([]);
  expect(await search('austin', 3)).not.toEqual([]);
  expect(await search('austin', 4)).toEqual([]);
});

it('serves every kind of seeded file', async () => {
  const reports = JSON.stringify(store.list('report', 'harborview'));
  const paths = new Map(
    [...reports.matchAll(/samples\/([\w-]+)\/[^"]+/g)].map(([path, kind]) => [kind, path]),
  );
  expect(paths.size).toBe(8);
  for (const path of [...[...paths.values()].map((one) => `/rw/media/${one}`), '/sounds/morning.wav']) {
    expect((await get(path)).headers.get('content-type'), path).toMatch(/^(image|video|audio)\/|pdf$/);
  }
});

it('shows a report as a page without running its markup', async () => {
  const attack = '<img src=x onerror=alert(1)>&lt;script&gt;"><b';
  const comments = [
    {
      ...{ uuid: 'a', title: attack, is_selected: 1, summaries: [{ name: 'Safety', color: attack }] },
      comment_text: `<p>A [dropdown d] leak, [textbox id:t;value:3;label:] feet long</p>${attack}`,
      comment_dropdowns: [{ dropdown_uuid: 'd', selected_value: 'slow' }],
    },
    { uuid: 'b', title: 'Not chosen', is_selected: 0 },
  ];
  const categories = [{ uuid: 'c', lines: [{ uuid: 'l', comments }] }];
  await ask(push, {
    guid: tomorrow,
    inspectiontemplates: [{ template_guid: 't', name: attack, categories }],
  });
  const page = await (await get(`/report/?guid=${tomorrow}`)).text();
  expect(page).toContain('<p>A slow leak, 3 feet long</p>');
  expect(page).not.toMatch(/<img src=x|<script|Not chosen/);
});
