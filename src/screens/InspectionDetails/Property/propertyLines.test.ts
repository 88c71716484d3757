import { expect, it } from 'vitest';
import { inspectorRows } from '../inspectorRows';
import { propertyLines } from './propertyLines';

const unknown = { id: '', name: '' };
const drawn = (...given: Parameters<typeof propertyLines>) =>
  Object.fromEntries(
    propertyLines(...given).flatMap(({ title, content }) => (content ? [[title, content]] : [])),
  );

it('sizes have separators and prices none; of several codes the newest counts', () => {
  const property = { squareFeet: '2500', salesPrice: 350000, orderType: unknown, foundationType: unknown };
  const controls = [
    { control: 'Gate Code', value: '#2580' },
    { control: 'Gate Code', value: 'old' },
    { control: 'Occupied', value: 'Yes\r' },
  ];
  expect(drawn(property, controls)).toEqual({
    'Inspection Type': 'N/A',
    'Year Built': 'N/A',
    'Square Feet': '2,500',
    'Sales Price': '350000',
    'Foundation Type': 'N/A',
    'Gate Code': '#2580',
    'Alarm Code': 'N/A',
    'Lockbox Code': 'N/A',
    Occupied: 'Yes',
  });
  expect(drawn(property, undefined)).toMatchObject({ Occupied: 'N/A', 'Client Attending': 'N/A' });
});

it.each([
  ['the user alone', { inspector1id: 7 }, []],
  ['somebody else', { inspector1id: 8, inspector1DisplayName: 'Ben' }, ['Inspector Ben']],
  [
    'a third without a second',
    { inspector1id: 8, inspector1DisplayName: 'Ben', inspector3id: 9 },
    ['Inspector Ben'],
  ],
  [
    'the user and another',
    { inspector1id: 7, inspector1DisplayName: 'Ann', inspector2id: 8, inspector2DisplayName: 'Ben' },
    ['Inspector Ann', 'Additional Inspector Ben'],
  ],
])('inspected by %s', (_, order, rows) => {
  expect(inspectorRows(order, 7).map(({ label, name }) => `${label} ${name}`)).toEqual(rows);
});
