import { beforeAll, describe, expect, it } from 'vitest';
import { type Record_, Refusal, type Store, type Value } from '../contract.ts';
import { readList } from '../lists.ts';
import { openStore } from '../store.ts';
import { parseQuery, plainParameters } from './parse.ts';

const company = 'demo';
const id = (number: number) => `0000000${number}-0000-4000-8000-00000000000a`;
let store: Store;

beforeAll(() => {
  store = openStore();
  const add = (entity: string, ...rows: Record_[]) => {
    for (const row of rows) store.insert(entity, company, row);
  };
  add('state', { id: id(1), intId: 1, name: 'Texas', abbreviation: 'TX' });
  add(
    'office',
    { id: id(1), intId: 1, name: 'North', state: 1 },
    { id: id(2), intId: 2, name: 'South', state: 1 },
  );
  add(
    'user',
    { id: id(1), intId: 5, display: 'Anna', office: id(1) },
    { id: id(2), intId: 6, display: 'Ben' },
  );
  add(
    'client',
    { id: id(1), intId: 1, first: 'Cleo', isActive: true },
    { id: id(2), intId: 2, isActive: false },
  );
  add(
    'order-type',
    { id: id(1), intId: 1, name: 'Home', office: id(1) },
    { id: id(2), intId: 2, name: 'Flat' },
  );
  add('order-type', { id: id(3), intId: 3, name: 'Barn (old) & stable', office: id(2) });
  add('service', { id: id(1), sid: 1, name: 'Radon' }, { id: id(2), sid: 2, name: 'Pay At Close-old' });
  add(
    'package',
    { id: id(1), pid: 1, name: 'All', office: id(1) },
    { id: id(2), pid: 2, name: '', office: id(2) },
  );
  add('package-service', { packageId: 1, serviceId: 1 }, { packageId: 2, serviceId: 2 });
  add(
    'order',
    {
      id: id(1),
      orderId: 1,
      date: '2024-05-01 00:00:00',
      client: id(1),
      inspector1: 5,
      office: id(1),
      orderTypeId: 1,
      state: 1,
    },
    {
      id: id(2),
      orderId: 2,
      date: '2024-05-02 09:00:00',
      client: id(2),
      isCancelled: true,
      paidDate: '2024-05-03 10:00:00',
    },
    { id: id(3), orderId: 3, date: '2024-05-03 09:00:00', duration: 0, city: 'Austin' },
  );
  add(
    'order-service',
    { orderId: 1, serviceId: 1 },
    { orderId: 1, serviceId: 2 },
    { orderId: 2, serviceId: 2 },
  );
  add('order-package', { orderId: 1, packageId: 1 });
  add('coupon', { id: id(1), intId: 1, name: 'Spring' });
  add('order-coupon', { id: id(1), orderId: 1, couponId: 1 });
  add(
    'event',
    {
      id: id(1),
      intId: 1,
      ownerId: 5,
      orderId: 1,
      startDate: '2024-05-01 00:00:00',
      recurringDate: '2024-06-07',
    },
    { id: id(2), intId: 2, ownerId: 6, radonOrderId: 2, startDate: '2024-05-02 09:00:00', title: 'Drop' },
    { id: id(3), intId: 3, ownerId: 5, startDate: '2024-05-09 09:00:00', title: 'Team' },
  );
});

const read = (entity: string, query: string): Value[] =>
  readList({ store, company, entity, query: parseQuery(query) });
const ids = (entity: string, filter: string) =>
  read(entity, `$select=${entity === 'order' ? 'orderId' : 'intId'}&$filter=${filter}`);

describe('filters', () => {
  it.each([
    ['orderId in {1, 3 ,}', [1, 3]],
    ['orderId eq {2}', [2]],
    ['orderId ne {2}', [1, 3]],
    ['date ge {2024-05-02}', [2, 3]],
    ['date le {2024-05-01}', [1]],
    ['date gt {2024-05-02 09:00:00}', [3]],
    ['date ge {2024-05-01 00:00:00} and date lt {2024-05-03}', [1, 2]],
    ['paidDate eq {null}', [1, 3]],
    ['paidDate ne {}', [2]],
    ['city eq {}', [1, 2]],
    ['city in {null,Austin}', [1, 2, 3]],
    ['isCancelled eq {true}', [2]],
    ['isCancelled ne {1}', [1, 3]],
    ['isCancelled eq {0}', [1, 3]],
    [`id eq {${id(2).toUpperCase()}}`, [2]],
    [`client/any{id in {${id(1)}}}`, [1]],
    [`Client/any { isActive eq {false} }`, [2]],
    [`orderServices/any {service/any {name eq {Pay At Close-old}}}`, [1, 2]],
    [`orderPackages/any {package/any {id in {${id(1)}}}} and duration gt {0}`, [1]],
    [`orderType/any{name in {Home}}`, [1]],
    ['isDropoff eq {false} and orderTypeName eq {Home}', [1]],
  ])('%s', (filter, expected) => expect(ids('order', filter)).toEqual(expected));

  it('take records without an office as those of every office', () => {
    expect(ids('order-type', `name ne {} and office/any{id eq {${id(1)}}}`)).toEqual([1, 2]);
  });

  it('look at the package of a package-service link', () => {
    const links = read(
      'package-service',
      `$expand=package($select=id)&$filter=name ne {} and office/any{id eq {${id(1)}}}`,
    );
    expect(links).toEqual([{ id: 1, packageId: 1, serviceId: 1, package: id(1) }]);
  });

  it.each([
    'orderId',
    'orderId eq 5',
    'orderId like {5}',
    'orderId eq {five}',
    'date ge {yesterday}',
    'orderId eq {1} or orderId eq {2}',
    'orderId eq {1} and',
    'orderId eq {1',
    'nothing eq {1}',
    'nobody/any{id eq {1}}',
    'date ge {null}',
  ])('refuse %s', (filter) => expect(() => ids('order', filter)).toThrow(Refusal));

  it('never let a literal become SQL', () => {
    expect(ids('order', `city eq {' OR 1=1 --}`)).toEqual([]);
    expect(ids('order', `city in {x"'),Austin}`)).toEqual([3]);
  });
});

describe('forms that apps send', () => {
  const first = { orderId: 1 };
  it.each([
    ['percent signs', '%24filter=orderId%20in%20%7B1%7D&$select=orderId,nothing', [first]],
    ['line breaks', '$filter=orderId\n in\n { 1 }\n&$select= orderId , nothing ', [first]],
    ['ampersands too many', '&&$filter=orderId in {1}&&$select=orderId,nothing&', [first]],
    [
      'a bracket too many',
      `$filter=user/any{id eq {${id(1)}}})&$expand=order($select=orderId,date;),office($expand=state;$select=state;))&$top=1&$select=orderId,intId`,
      undefined,
    ],
    [
      'a selection without its dollar sign',
      '$filter=orderId in {1}&select=id&$select=orderId,nothing',
      [first],
    ],
    [
      'an ampersand and brackets in a literal',
      '$select=intId,nothing&$filter=name eq {Barn (old) & stable}',
      [{ intId: 3 }],
    ],
  ])('%s', (name, query, expected) => {
    const entity = name.includes('bracket too') ? 'event' : name.includes('literal') ? 'order-type' : 'order';
    const state = { id: id(1), intId: 1, name: 'Texas', abbreviation: 'TX' };
    expect(read(entity, query)).toEqual(
      expected ?? [
        { orderId: 1, intId: 1, order: { orderId: 1, date: '2024-05-01 00:00:00' }, office: { state } },
      ],
    );
  });

  it('keep a plus sign and split plain parameters at every ampersand', () => {
    expect(plainParameters('email=a+b%40x.com&text=(open&list[]=1&list[]=a%26b&$top=1&half=50%')).toEqual({
      email: 'a+b@x.com',
      text: '(open',
      list: ['1', 'a&b'],
      half: '50%',
    });
  });

  it.each([
    '$top=many',
    '$orderby=date sideways',
    '$orderby=nothing',
    '$expand=client($select=id',
    '$expand=client id',
  ])('refuse %s', (query) => expect(() => read('order', query)).toThrow(Refusal));
});

describe('shapes', () => {
  const one = (entity: string, query: string) => read(entity, `${query}&$top=1`)[0] as Record_;

  it('answer stored fields, and worked-out ones only when named', () => {
    const order = one('order', '');
    expect(order).toMatchObject({
      orderId: 1,
      client: id(1),
      state: 1,
      orderType: id(1),
      isCancelled: false,
      squareFeet: '0',
    });
    for (const name of ['grandTotal', 'orderTypeName', 'hasPayments', 'photo'])
      expect(order).not.toHaveProperty(name);
    expect(one('order', '$select=*,orderTypeName,hasPayments,photo')).toMatchObject({
      orderTypeName: 'Home',
      hasPayments: false,
      orderId: 1,
    });
    expect(one('order', '$select=orderTypeName,photo')).toEqual({ orderTypeName: 'Home' });
  });

  it('give bare ids where only the id is selected, else records', () => {
    const query =
      '$select=orderId&$expand=client($select=id),inspector1($select=intId),inspector2($select=intId),state($select=intId),office($select=name;),foundationType($select=id)';
    expect(one('order', query)).toEqual({
      orderId: 1,
      client: id(1),
      inspector1: 5,
      inspector2: null,
      state: 1,
      office: { name: 'North' },
      foundationType: null,
    });
  });

  it('unite a relation that is expanded twice', () => {
    expect(
      one('order', '$select=orderId,date&$expand=orderType($select=id),orderType($select=id,intId)'),
    ).toMatchObject({ orderType: { id: id(1), intId: 1 } });
  });

  it('give the short record for a relation that is only selected', () => {
    expect(one('event', '$select=id, order, radonOrder')).toEqual({
      id: id(1),
      order: { id: id(1), orderId: 1 },
      radonOrder: null,
    });
  });

  it('name relations in one way, and filter what they hold', () => {
    const query =
      '$select=orderId&$expand=OrderServicesLookup($expand=Service($select=id,name;);$filter=Service/any{name ne {Pay At Close-old}}),orderPackages($expand=Package($expand=PackageService($expand=Service($select=id))) ),OrderNote,orderCoupons($expand=coupon($select=name,id))';
    expect(one('order', query)).toEqual({
      orderId: 1,
      orderServices: [expect.objectContaining({ serviceuuid: id(1), service: { id: id(1), name: 'Radon' } })],
      orderPackages: [
        expect.objectContaining({
          id: '1',
          packageuuid: id(1),
          package: expect.objectContaining({
            'package-services': [{ id: 1, packageId: 1, serviceId: 1, service: id(1) }],
          }),
        }),
      ],
      notes: [],
      orderCoupons: [expect.objectContaining({ coupon: [{ name: 'Spring', id: id(1) }] })],
    });
  });

  it('give plain values for a single selected field', () => {
    expect(read('order', '$select=id&$orderby=orderId desc')).toEqual([id(3), id(2), id(1)]);
  });

  it('write the last day of a series as Americans do', () => {
    expect(read('event', '$select=recurringDate')).toEqual(['06/07/2024', null, null]);
  });
});
