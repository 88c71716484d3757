import { useEffect, useState } from 'react';
import { postalCodeRule } from '@/foundation/format/postalCodes';
import { getData } from '@/foundation/storage/keyValueStorage';
import * as keys from '@/foundation/storage/storageKeys';

const STORED = [
  keys.COMPANY_STATE_LABEL,
  keys.COMPANY_ZIP_LABEL,
  keys.COMPANY_COUNTRY_CODE,
  keys.COMPANY_STATE_MAX_LENGTH,
];

const rulesOf = ([state, zip, country = null, length = null]: (string | null)[]) => ({
  stateLabel: state || 'State',
  zipLabel: zip || 'ZIP Code',
  postalCode: postalCodeRule(country, length),
});

/** What the company's country calls the parts of an address, and how it writes a postal code. */
export function useAddressRules() {
  const [rules, setRules] = useState(() => rulesOf([]));
  useEffect(() => {
    void Promise.all(STORED.map(getData)).then((stored) => setRules(rulesOf(stored)));
  }, []);
  return rules;
}
