import { useEffect, useState } from 'react';
import { getCurrencyLabel } from '@/foundation/storage/sessionGetters';

/** The sign of the company's currency. */
export function useCurrencyLabel(): string {
  const [label, setLabel] = useState('$');
  useEffect(() => {
    void getCurrencyLabel().then(setLabel);
  }, []);
  return label;
}
