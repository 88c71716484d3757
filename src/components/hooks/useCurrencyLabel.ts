import { useEffect, useState } from 'react';
import { getData } from '@/foundation/storage/keyValueStorage';
import { COMPANY_CURRENCY_LABEL } from '@/foundation/storage/storageKeys';

/** The sign of the company's currency. */
export function useCurrencyLabel(): string {
  const [label, setLabel] = useState('$');
  useEffect(() => {
    void getData(COMPANY_CURRENCY_LABEL).then((stored) => setLabel(stored || '$'));
  }, []);
  return label;
}
