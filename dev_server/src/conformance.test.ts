/**
 * Every read that the app sends to the office and the report-writer service, and the shape of the answer that it
 * relies on. Runs against the local services, or against those at the address in SERVICES_URL (with SERVICES_COMPANY,
 * SERVICES_USER and SERVICES_PASSWORD for the log-in).
 */
import { beforeAll, describe, expect, it } from 'vitest';
import type { Record_, Value } from './contract.ts';
import { createServices } from './server.ts';

type Shape = string | [Shape] | { [key: string]: Shape };

const { SERVICES_URL: url = '', SERVICES_COMPANY: company = 'harborview' } = process.env;
const { SERVICES_USER: username = 'owner@example.com', SERVICES_PASSWORD: password = 'password' } =
  process.env;

const uuid = /^[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[0-9a-f]{4}-[0-9a-f]{12}$/;
const moment = /^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/;
const types: Record<string, (value: unknown) => boolean> = {
  uuid: (value) => uuid.test(String(value)),
  dt: (value) => moment.test(String(value)),
  int: Number.isInteger,
  num: (value) => typeof value === 'number',
  text: (value) => typeof value === 'string',
  flag: (value) => typeof value === 'boolean' || value === 0 || value === 1,
  true: (value) => typeof value === 'boolean',
  list: Array.isArray,
  object: (value) => typeof value === 'object' && value !== null && !Array.isArray(value),
  none: (value) => value === undefined,
};

/** What differs from the shape. "int?" may be null; a list in a shape means "at least one, each like this". */
function faultsOf(value: unknown, shape: Shape, at = ''): string[] {
  if (typeof shape === 'string') {
    const fits = (shape.endsWith('?') && value === null) || types[shape.replace('?', '')]?.(value);
    return fits ? [] : [`${at}: ${JSON.stringify(value)?.slice(0, 80)} is not ${shape}`];
  }
  if (Array.isArray(shape)) {
    if (!Array.isArray(value) || !value.length) return [`${at} is no filled list`];
    return value.flatMap((item, index) => faultsOf(item, shape[0], `${at}[${index}]`)).slice(0, 5);
  }
  if (!types.object?.(value)) return [`${at}: ${JSON.stringify(value)?.slice(0, 80)} is no record`];
  return Object.entries(shape).flatMap(([key, inner]) =>
    faultsOf((value as Record_)[key], inner, `${at}.${key}`),
  );
}

const all = (type: string, names: string): Record<string, Shape> =>
  Object.fromEntries(names.split(' ').map((name) => [name, type]));

const paged = all('int', 'pages limit');
const option = { ...all('uuid', 'id'), ...all('text', 'name') };
const state = { ...option, intId: 'int', abbreviation: 'text' };
const officeFields = {
  ...option,
  intId: 'int',
  ...all('text', 'slug addressLine1 city phoneNumber managerName'),
};
const user = {
  ...{ id: 'uuid', intId: 'int' },
  ...all('text', 'first last display initials email addressLine1 city phoneNumber calendarBackgroundColor'),
  ...all('flag', 'isInspector denyFeeVisibility isOwner radon'),
  privileges: 'object',
  passwordHash: 'none',
};
const setting = { ...all('int', 'id'), ...all('text', 'key value') };
const person = {
  ...{ id: 'uuid', intId: 'int', stateId: 'int?', state_id: 'int?', createdAt: 'dt?' },
  ...all('text', 'first last display email mobilePhone mobilePhone2 workPhone zip'),
  ...all('flag', 'sendSMS isActive'),
};
const contact = { id: 'uuid', ...all('text', 'display mobilePhone email first last'), sendSMS: 'flag' };
const inspectors = Array.from({ length: 10 }, (_, index) => `inspector${index + 1}`).join(' ');
const money = 'grandTotal taxesTotal feeTaxRate';
const order = {
  ...{ id: 'uuid', orderId: 'int', date: 'dt', duration: 'int', hasTax: 'flag', orderTaxes: 'list' },
  ...all('text', 'squareFeet yearBuilt addressLine1 city zip'),
  ...all('flag', 'isCancelled isInProgress hasSignature paymentReceived'),
  ...all('dt?', 'scheduledDate completedDate cancelledDate createdDate'),
  ...all('num', money),
  ...all('int?', inspectors),
  ...{ inspector1: 'int', state: 'int', office: 'uuid', orderTypeName: 'none', hasPayments: 'none' },
};
const event = {
  ...{
    id: 'uuid',
    intId: 'int',
    ownerId: 'int',
    orderId: 'int',
    radonOrderId: 'int?',
    recurringDate: 'text?',
  },
  ...{
    startDate: 'dt',
    endDate: 'dt',
    title: 'text',
    allDay: 'flag',
    isRecurring: 'int',
    recurringId: 'int',
  },
};

const ids = `${inspectors
  .split(' ')
  .map((name) => `${name}($select=intId)`)
  .join(',')},state($select=intId)`;
const taxes = '$select=*,grandTotal,hasTax,taxesTotal,feeTaxRate,orderTaxes,orderTaxesDetails';
const pages = `${taxes}&$expand=${ids},buyersAgent($select=id),sellersAgent($select=id),client($select=id),orderType($select=id),office($select=id)&$filter=date ge {SINCE}`;
const phones =
  '$select=id,display,workPhone,homePhone,mobilePhone,mobilePhone2,mobilePhone3,email,first,last,sendSMS;';
const services =
  'OrderServicesLookup($expand=Service($select=id,name;);$filter=Service/any{name ne {Pay At Close-old}})';
const ofOffice = 'name ne {} and office/any{id eq {OFFICE}}';
const ofOrder = '$filter=orderId in {NUMBER,2,3}';

/** Words in capitals stand for ids of the service under test. */
const reads: [request: string, shape: Shape][] = [
  ['/me/first?$expand=office($select=name,id)', { ...user, office: option }],
  [
    '/setting?$filter=key in {WORKDAY_START_HR, WORKDAY_END_HR, SCHEDULE_TIME_SLICE, COMPANY_STATE_ID, COMPANY_COUNTRY, DATE_FORMAT, TIME_FORMAT, DATETIME_FORMAT }',
    [setting],
  ],
  [
    '/officeSetting?$filter=key in {RADON_DEFAULT_APPOINTMENT_DURATION, REPORT_WRITER_ACCESS, PAC_SERVICES,PAC_INSPECTION_TYPES,PAC_ENABLE_PAY_AT_CLOSE, CALENDAR_SUNDAY_STARTING_DAY_OF_WEEK, RADON_APPOINTMENT_DEPLOYMENT_TIME, DEFAULT_DURATION, PAC_SUBMISSION_FEE} and office/any{id eq {OFFICE}}',
    [{ ...setting, officeId: 'int' }],
  ],
  ['/user?$expand=office($select=*;$expand=state)', [{ ...user, office: { ...officeFields, state } }]],
  ['/user?$filter=radon eq {true}', [user]],
  [`/order-type?$select=id,name&$top=500&$filter=${ofOffice}`, [option]],
  [
    `/packages?$expand=PackageService($expand=Service($select=id,name;))&$select=id,name&$top=500&$filter=${ofOffice}`,
    [{ ...option, 'package-services': [{ id: 'int', service: option }] }],
  ],
  [
    `/services?$select=id,name,sequence&$top=500&$filter=${ofOffice} and isLabel eq {false}`,
    [{ ...option, sequence: 'int' }],
  ],
  [`/foundation-type?$select=id,name&$top=500&$filter=${ofOffice}`, [option]],
  ['/states?$top=500', [state]],
  ['/RadonAppointmentType?$top=500', [{ typeId: 'int', name: 'text' }]],
  ['/radon-equipment', [{ id: 'int', name: 'text' }]],
  ['/title-company?$top=500', [{ ...option, tcId: 'int', postalCode: 'text' }]],

  [`/orders/count?${pages}`, paged],
  [
    `/orders?$skip=0&$limit=100&${pages}`,
    [{ ...order, ...all('uuid?', 'buyersAgent sellersAgent client'), orderType: 'uuid' }],
  ],
  ['/event/count?$filter=startDate ge {SINCE} and user/any{id eq {USER}}', paged],
  ['/event?$skip=0&$limit=100&$filter=startDate ge {SINCE} and user/any{id eq {USER}}', [event]],
  [
    '/agent/count?$filter=isActive eq {true} and first ne {} and last ne {} and office/any{id eq {OFFICE}}',
    paged,
  ],
  ['/client/count?$filter=isActive eq {true} and first ne {}', paged],
  ['/client?$filter=isActive eq {true} and first ne {}&$skip=0&$limit=100', [person]],
  ['/fee/count', paged],
  [
    '/fee?$skip=0&$limit=100',
    [{ ...option, feeId: 'int', defaultFee: 'num', sequence: 'int', negativeValue: 'flag' }],
  ],
  ['/coupon/count', paged],
  ['/coupon', [{ ...option, intId: 'int', amount: 'text', percentage: 'flag', expiresOn: 'dt?' }]],
  ['/states/count', paged],
  [`/package-service/count?$expand=package($select=id),service($select=id)&$filter=${ofOffice}`, paged],
  [
    `/package-service?$expand=package($select=id),service($select=id)&$skip=0&$limit=100&$filter=${ofOffice}`,
    [{ ...all('int', 'id packageId serviceId'), ...all('uuid', 'package service') }],
  ],
  [`/order-coupon/count?${ofOrder}`, paged],
  [
    `/order-coupon?$skip=0&$limit=100&${ofOrder}`,
    [
      {
        id: 'uuid',
        ...all('int', 'intId orderId couponId feeId'),
        ...all('num', 'value originalPercentage'),
      },
    ],
  ],
  [
    `/order-note?$skip=0&$limit=100&${ofOrder}`,
    [{ ...all('int', 'id intId orderId ownerId'), date: 'dt', text: 'text' }],
  ],
  [
    `/order-package?$expand=package($select=id),order($select=id)&$skip=0&$limit=100&${ofOrder}`,
    [
      {
        id: 'text',
        ...all('int', 'packageId orderId'),
        ...all('uuid', 'packageuuid orderuuid package order'),
      },
    ],
  ],
  [
    `/order-service?$expand=service($select=id),order($select=id)&$skip=0&$limit=100&${ofOrder}`,
    [{ ...all('int', 'id orderId serviceId'), ...all('uuid', 'orderuuid serviceuuid order service') }],
  ],
  [
    `/order-fee?$skip=0&$limit=100&$select=*,originalValue&${ofOrder}`,
    [{ ...all('int', 'id orderId feeId'), ...all('num', 'value originalValue') }],
  ],
  [
    '/fetch-multi-custom-widget-value?orderIds[]=NUMBER&orderIds[]=2&controlNames[]=Alarm&controlNames[]=Gate Code&controlNames[]=Lockbox Code&controlNames[]=Occupied&controlNames[]=Utilities On&controlNames[]=Client Attending',
    { data: 'list' },
  ],

  [
    `/orders/ORDER?$expand=office($expand=state;$select=state;),${inspectors.replaceAll(' ', '($select=display,intId;),')}($select=display,intId;),client(${phones}),sellersAgent(${phones}),buyersAgent(${phones}),OrderType($select=name,id;),OrderNote($expand=user($select=display;)), orderPackages($expand=Package($expand=package-services($expand=service))), ${services},foundationType($select=id,name),State,orderFees($expand=fees($select=id,name,feeId;);$select=originalValue;) ,orderCoupons($expand=coupon), completedByUser&$select=id, orderId, date, scheduledDate, completedDate, addressLine1, addressLine2, city, county, zip, squareFeet, yearBuilt, completedByUser, paymentReceived, duration, hasSignature, grandTotal, latitude, longitude, orderTypeName, salesPrice, hasPayments, pacFeeAmount, pacFlag, isCancelled&$orderby=date asc`,
    {
      ...{
        id: 'uuid',
        orderId: 'int',
        date: 'dt',
        orderTypeName: 'text',
        hasPayments: 'true',
        grandTotal: 'num',
        pacFeeAmount: 'num',
      },
      ...{
        office: { state },
        inspector1: { display: 'text', intId: 'int' },
        inspector10: 'object?',
        state,
        client: contact,
      },
      ...{
        orderType: option,
        notes: [{ ...all('int', 'id intId'), text: 'text', user: { display: 'text' } }],
        completedByUser: 'object?',
      },
      ...{
        orderPackages: [{ package: { ...option, 'package-services': [{ id: 'int', service: option }] } }],
        foundationType: 'object?',
      },
      ...{
        orderServices: [{ service: option }],
        orderFees: [{ originalValue: 'num', fees: { ...option, feeId: 'int' } }],
      },
      orderCoupons: [
        {
          ...all('int', 'intId orderId couponId feeId'),
          id: 'uuid',
          value: 'num',
          originalPercentage: 'num',
          coupon: [option],
        },
      ],
    },
  ],
  [
    `/order/ORDER?$expand=${ids},buyersAgent,sellersAgent,client,orderType($select=id),orderFees($expand=fees),office($select=id),orderType($select=id,intId),orderPackages($expand=Package),${services}&${taxes}`,
    {
      ...order,
      ...{ client: person, buyersAgent: 'object?', orderType: { id: 'uuid', intId: 'int' } },
      orderFees: [
        { ...all('int', 'id orderId feeId'), value: 'num', fees: { ...option, defaultFee: 'num' } },
      ],
      orderServices: [{ ...all('int', 'id orderId serviceId'), service: option }],
      orderPackages: [{ packageId: 'int', package: { ...option, pid: 'int' } }],
    },
  ],
  ['/order/ORDER/events', [event]],
  [
    '/order/ORDER?$select=id,closingDate&$expand=pac($expand=titleCompany;$select=*,isSigned,statusText)',
    { id: 'uuid', closingDate: 'dt?', pac: 'list' },
  ],
  ['/order?$select=id&$orderby=orderId desc&$filter=client/any{id in {CLIENT}}', ['uuid']],
  ['/order?$filter=orderId in {NUMBER}&$select=propertyPhoto250', ['text']],
  [
    `/event?$filter=startDate ge {SINCE} and order/any{duration gt {0}} and user/any{id eq {USER}})&$expand=order($select=id,orderId,addressLine1, addressLine2, city, county, zip,latitude, longitude, date, scheduledDate, duration;$expand=client(${phones})),radonOrder($select=addressLine1, addressLine2, city, county, zip,latitude, longitude, scheduledDate, date;),office($expand=state;$select=state;))&$top=1&$orderby=startDate`,
    [
      {
        ...event,
        order: { id: 'uuid', orderId: 'int', city: 'text', latitude: 'num?', client: 'object?' },
        radonOrder: 'object?',
        office: { state },
      },
    ],
  ],
  ['/event/?$filter=radonOrderId in {NUMBER} and intId ne {33} and radonAppointmentTypeId ne {1}', 'list'],
  [
    '/event/EVENT?$select=id, intId, ownerId,isRecurring, recurringDate, orderId, radonOrderId, startDate, endDate, title, location, description, allDay, order, radonOrder, radonAppointmentTypeId, radonAppointmentTypeName, recurringId&$expand=radonOrder($select=id,orderId,date;)',
    { ...event, order: { id: 'uuid', orderId: 'int' }, radonOrder: 'object?' },
  ],
  ['/radon?$filter=calendarEventId in {33}', 'list'],
  [
    '/agent/AGENT?$expand=agency&$select=*,getOrders,photoUrl',
    { ...person, agency: 'object?', getOrders: 'list', photoUrl: 'text', agencyId: 'int?' },
  ],
  ['/client/CLIENT?$expand=state', { ...person, state: 'object?' }],
  ['/agent-category-lookup?$expand=agentCategory&$filter=agent/any{id in {AGENT}}', 'list'],
  [
    '/order-file?$select=*,filename,reportUrl,downloadUrl,deleteUrl,publicAccessLink&$filter=orderId in {NUMBER}',
    'list',
  ],
  ['/email-template?$select=id,name&$filter=office/any{id in {OFFICE}}', [option]],
  [
    '/timeclock?$filter=userId in {5} and orderId in {NUMBER} and checkInDate ge {2024-05-14 00:00:00} and checkInDate le {2024-05-14 23:59:59}&$orderby=id asc',
    'list',
  ],
  ['/timeclock?$filter=userId in {5}&$orderby=id desc&$top=1', 'list'],
];

const local = url ? undefined : createServices();
const send = (address: string, init?: RequestInit) =>
  local ? local.handle(new Request(address, init)) : fetch(address, init);

async function logIn() {
  const base = url.replace(/\/+$/, '') || 'http://services.local';
  const settings = (await (await send(`${base}/remote-config`)).json()) as Record<string, string>;
  const form = new URLSearchParams({ ck: company, username, password });
  const login = await send(`${settings.AUTH_DOMAIN}/authorize`, { method: 'POST', body: form });
  return { settings, token: String(((await login.json()) as Record_).access_token) };
}

describe('the office service', () => {
  const words: Record<string, string> = {};
  let api = '';
  let authorization = '';

  const get = async (path: string): Promise<{ status: number; body: Value }> => {
    const request = path.replace(/\b[A-Z]{4,}\b(?=[},/?&]|$)/g, (word) => words[word] ?? word);
    const headers = { authorization, accept: 'application/json', 'content-type': 'application/json' };
    const response = await send(`${api}${request}`, { headers });
    return { status: response.status, body: (await response.json()) as Value };
  };

  beforeAll(async () => {
    const { settings, token } = await logIn();
    api = `${settings.API_DOMAIN}/${company}/api`;
    authorization = `Bearer ${token}`;

    const me = (await get('/me')).body as Record_;
    // The order with the most in it: a package, coupons, notes and a client.
    const coupons = (await get('/order-coupon')).body as Record_[];
    const packages = (await get('/order-package')).body as Record_[];
    const number = packages
      .map(({ orderId }) => orderId)
      .find((id) => coupons.some(({ orderId }) => orderId === id));
    const chosen = ((await get(`/order?$filter=orderId in {${number}}`)).body as Record_[])[0];
    const events = (await get(`/order/${chosen?.id}/events`)).body as Record_[];
    const agents = (await get('/agent?$top=1')).body as Record_[];
    const inspector = (await get(`/user?$filter=intId in {${chosen?.inspector1}}`)).body as Record_[];
    const known = { OFFICE: me.office, ORDER: chosen?.id, NUMBER: number, CLIENT: chosen?.client };
    const more = {
      USER: inspector[0]?.id,
      EVENT: events[0]?.id,
      AGENT: agents[0]?.id,
      SINCE: '2000-01-01 00:00:00',
    };
    for (const [word, value] of Object.entries({ ...known, ...more })) words[word] = String(value);
  });

  it.each(reads)('%s', async (request, shape) => {
    const { status, body } = await get(request);
    expect(status).toBe(200);
    expect(faultsOf(body, shape)).toEqual([]);
    // Several screens take the mere presence of such a key as a refusal.
    expect(Object.keys(body as Record_)).not.toEqual(
      expect.arrayContaining([expect.stringMatching(/^errors?$/)]),
    );
  });

  it('refuses foreign and missing tokens, and companies that do not exist', async () => {
    const status = async (path: string, token: string) =>
      (await send(api.replace(`/${company}/`, `/${path}/`), { headers: { authorization: token } })).status;
    expect(await status(company, 'Bearer null')).toBe(401);
    expect(await status('smallco', authorization)).toBe(401);
    expect(await status('nobody-knows-it', authorization)).toBe(404);
  });

  it('answers an unknown order with an empty list, other unknown records with 404', async () => {
    const unknown = '11111111-2222-4333-8444-555555555555';
    expect(await get(`/orders/${unknown}`)).toEqual({ status: 200, body: [] });
    expect((await get(`/client/${unknown}`)).status).toBe(404);
  });
});

const since = '2024-05-14 10:00:00';
const pageOf = (rows: Shape): Shape => ({ data: rows, last_page: 'int' });
const master = {
  ...all('uuid', 'guid uuid'),
  ...all('int', 'template_id is_pdf_template is_narrative_template is_texas'),
  ...all('list', 'location_data rating_data inspector_flag_list'),
  updated_at: 'dt',
  deleted_at: 'dt?',
};
/** The fields of every answer with a report, also of one without changes. */
const report = {
  guid: 'uuid',
  publish_date: 'dt?',
  show_cl_dropdown: 'true',
  ...all('int', 'inspection_id status is_comment_helper_enable is_cl_narrative_company limitLeft quotaLimit'),
  ...all('text', 'bucket_url bucket_url_2'),
  ...all(
    'list',
    'inspectiontemplates deletedInspectionTemplates inspectorFlagList attachments report_media_library_files',
  ),
};

/** The request, the shape of its `data`, and the body of a POST. */
const reportRequests: [string, Shape, ((guid: string) => string | URLSearchParams)?][] = [
  [
    'V2/get_template_list_for_offline/',
    pageOf([{ ...master, categories: [{ uuid: 'uuid', optional: 'int' }] }]),
  ],
  [`V2/get_template_list_for_offline/${since}?page=2`, pageOf('list')],
  [
    'get_pdf_template_list_for_offline/',
    pageOf([{ ...master, pdf_categories: [{ uuid: 'uuid', elements: 'list' }] }]),
  ],
  ['V1/get_master_templates', [{ guid: 'uuid', name: 'text', categories: 'none' }]],
  [
    'get-comment-library-list/?page=1',
    pageOf([
      {
        uuid: 'uuid',
        tags: [{ tag: 'object' }],
        ...all('list', 'comment_dropdowns summary_comment_dropdowns'),
      },
    ]),
  ],
  [`V1/get-cl-tag-list/${since}?page=1`, pageOf('list')],
  ['V1/get-cl-summary-list/?page=1', pageOf([{ id: 'int', name: 'text', include_in_summary: 'int' }])],
  ['company-order?page=1&rows_per_page=10&search=120%20Oak%20Street', { data: 'list' }],
  ['get-users-list', [{ user_id: 'int', full_name: 'text' }], () => '{"associate_company":"QAV"}'],
  [
    'V3/get_inspection_templates_data',
    { ...report, inspectiontemplates: [{ template_guid: 'text', order: 'int', updated_at: 'dt' }] },
    (guid) => JSON.stringify({ guid }),
  ],
  [`V3/get_inspection_templates_data/${since}`, report, (guid) => JSON.stringify({ guid })],
  [
    'V3/get_inspection_templates_data/2099-01-01 00:00:00',
    { ...report, cover_photo: 'none' },
    (guid) => new URLSearchParams({ guid }),
  ],
  [
    'V3/update_inspection_templates_data/',
    { guid: 'uuid' },
    (guid) => JSON.stringify({ guid, attachments: [] }),
  ],
  [
    'check-inspections-exist',
    [{ guid: 'text', isRWDataPresent: 'true' }],
    (guid) => JSON.stringify({ guids: [guid, 'other'] }),
  ],
];

describe('the report-writer service', () => {
  let [api, authorization, guid] = ['', 'Bearer null', ''];

  const ask = async (request: string, body?: string | URLSearchParams) => {
    const headers = {
      authorization,
      ...(typeof body === 'string' && { 'content-type': 'application/json' }),
    };
    const response = await send(`${api}${request}`, { headers, ...(body && { method: 'POST', body }) });
    return { status: response.status, ...(await response.json()) };
  };

  beforeAll(async () => {
    const { settings, token } = await logIn();
    api = String(settings.RW_PRODUCTION);
    const fields = {
      parent_company_token: String(settings.RW_parent_company_token),
      company_key: company,
      qav_access_token: token,
    };
    authorization = `Bearer ${(await ask('get-access-token', new URLSearchParams(fields))).data}`;
    const orders: Record_[] = (await ask('company-order?page=1&rows_per_page=10&search=')).data.data;
    guid = String(orders.find(({ status }) => status === 'Completed')?.orderGuid);
  });

  it.for(reportRequests)('%s', async ([request, shape, body]) => {
    const answer = await ask(request, body?.(guid));
    expect(answer).toMatchObject({ status: 200, success: true, status_code: '200' });
    expect(faultsOf(answer.data, shape)).toEqual([]);
  });
});
