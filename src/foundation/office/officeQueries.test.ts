import { expect, it } from 'vitest';
import { expandInspectorGroup, generateFilterQuery } from './officeQueries';

it('joins the clauses of the fields that are set, in a fixed order', () => {
  for (const [filter, query] of [
    [{}, ''],
    [{ inspectionTypes: [], paymentStatus: 'all' }, ''],
    [
      { inspectionStatus: 'unscheduled', paymentStatus: 'paid' },
      ' and paidDate ne {null}  and scheduledDate eq {null} ',
    ],
    [{ buyerAgents: ['a', 'b'] }, ' and buyersAgent/any\n        {id in {a,b} }'],
    [
      { services: ['a'] },
      ' and orderServices/any\n        {\n            service/any {\n                id in {a}\n            }\n        }',
    ],
    [{ cities: ['New York', 'Foo & Bar'] }, ' and city in {New York,Foo %26 Bar} '],
  ] as const)
    expect(generateFilterQuery(filter as Parameters<typeof generateFilterQuery>[0])).toBe(query);
});

it('writes the expansions as the office service takes them', () => {
  expect(expandInspectorGroup).toMatch(
    /^inspector1\(\$select=display,intId;\),inspector2.*,inspector10\(\$select=display,intId;\)$/,
  );
});
