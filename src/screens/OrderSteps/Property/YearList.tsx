import { useState } from 'react';
import { SelectList } from '@/components/inputs/SelectField';
import { dayjs } from '@/foundation/format/dates';
import { yearsUpTo } from './propertyFacts';

interface YearListProps {
  isOpen: boolean;
  onClose: () => void;
  value: string;
  onValueChange: (year: string) => void;
}

export function YearList(props: YearListProps) {
  const [years] = useState(() => yearsUpTo(dayjs().year()));
  return <SelectList {...props} label="Select a year..." items={years} />;
}
