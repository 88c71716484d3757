import { expect, it } from 'vitest';
import { expandEventsUrl, expandInspectorGroup } from './officeQueries';

it('writes the expansions as the office service takes them', () => {
  expect(expandInspectorGroup).toMatch(
    /^inspector1\(\$select=display,intId;\),inspector2.*,inspector10\(\$select=display,intId;\)$/,
  );
  expect(expandEventsUrl).toBe(
    '$expand=order($select=id,orderId,addressLine1, addressLine2, city, county, zip,latitude, longitude, date, scheduledDate, duration;$expand=client($select=id,display,workPhone,homePhone,mobilePhone,mobilePhone2,mobilePhone3,email,first,last,sendSMS;)),radonOrder($select=addressLine1, addressLine2, city, county, zip,latitude, longitude, scheduledDate, date;),office($expand=state;$select=state;))',
  );
});
