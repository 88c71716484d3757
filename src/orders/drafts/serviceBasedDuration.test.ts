import { afterAll, beforeAll, expect, it } from 'vitest';
import { signIn, startServices, type TestServices } from '../../../tests/support/services';
import type { OrderFilledData } from './drafts';
import { durationFactorsOf, getServiceBasedDuration, proposeDuration } from './serviceBasedDuration';

let services: TestServices;
beforeAll(async () => {
  services = await startServices();
  await signIn();
});
afterAll(() => services.close());

const draft = (steps: object) =>
  ({
    PROPERTY_INFO: {},
    PROPERTY_ADDRESS: {},
    PACKAGES_AND_SERVICES: {},
    TYPE_OF_INSPECTION: {},
    FOUNDATION_TYPE: {},
    ...steps,
  }) as OrderFilledData;

it('asks with what the order says so far', async () => {
  const order = draft({
    PROPERTY_INFO: { sqft: '2,150 sq ft', yearBuilt: '1990' },
    PROPERTY_ADDRESS: { zipcode: '78701' },
    PACKAGES_AND_SERVICES: {
      selectedPackage: { 'package-services': [{ service: { id: 'in-package' } }] },
      selectedServices: [{ id: 'extra' }],
    },
  });
  await services.control('DELETE', '/requests');
  const options = await getServiceBasedDuration(durationFactorsOf(order, 'user'));
  expect(options.calculated).toBeGreaterThan(0);
  await getServiceBasedDuration(durationFactorsOf(draft({ PROPERTY_INFO: { sqft: 'large' } }), undefined));
  expect((await services.requests()).map((request) => request.split('?')[1])).toEqual([
    'yearBuilt=1990&zipcode=78701&serviceIds[]=in-package&serviceIds[]=extra&squareFeet=2150&inspector1Id=user',
    undefined,
  ]);
});

it.each([
  [{ calculated: 120, orderSetting: 90 }, 120, '(Service based duration)'],
  [{ calculated: 0, orderSetting: 90, default: 60 }, 90, '(Service based duration)'],
  [{ calculated: 0, default: 60 }, 60, '(System default duration)'],
  [{}, 45, '(Default duration)'],
])('of %j proposes %i minutes', (options, minutes, label) => {
  expect(proposeDuration(options, 45)).toEqual({ minutes, label });
});
