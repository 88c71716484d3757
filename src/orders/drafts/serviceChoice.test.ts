import { expect, it } from 'vitest';
import { isEligibleForPac, pacRulesOf, servicesShown } from './serviceChoice';

const rulesOf = (enabled: string, types = '["house"]', services = '["radon"]') =>
  pacRulesOf([
    { key: 'PAC_ENABLE_PAY_AT_CLOSE', value: enabled },
    { key: 'PAC_INSPECTION_TYPES', value: types },
    { key: 'PAC_SERVICES', value: services },
  ]);
const radon = { id: 'radon', name: 'Radon', sequence: 2 };
const inPackage = { selectedPackage: { 'package-services': [{ service: radon }] } };

it.each([
  ['a listed type', 'house', {}, rulesOf('yes'), true],
  ['a listed service', undefined, { selectedServices: [radon] }, rulesOf('yes'), true],
  ['that service only in the package', 'shop', inPackage, rulesOf('yes'), false],
  [
    'settings that are no lists',
    'house',
    { selectedServices: [radon] },
    rulesOf('yes', '"house"', '[ra'),
    false,
  ],
])('pay at close with %s', (_, id, chosen, rules, isEligible) =>
  expect(isEligibleForPac({ TYPE_OF_INSPECTION: { id }, PACKAGES_AND_SERVICES: chosen }, rules)).toBe(
    isEligible,
  ),
);

it('pay at close leads the services of its place only where it is enabled; the old one is never offered', () => {
  const options = [
    { id: 'old', name: 'Pay At Close-old', sequence: 0 },
    radon,
    radon,
    { id: 'pac', name: 'Pay at Close', sequence: 2 },
    { id: 'mold', sequence: 1 },
  ];
  const shown = (enabled: string) => servicesShown(options, rulesOf(enabled)).map(({ id }) => id);
  expect(shown('yes')).toEqual(['mold', 'pac', 'radon']);
  expect(shown('Yes')).toEqual(['mold', 'radon', 'pac']);
});
