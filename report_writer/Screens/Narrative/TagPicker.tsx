import type { ComponentProps } from 'react';
import { MultiSelectDropDownWithTitle } from '../../Components/lists/titledFields';
import type { NarrativeTag } from '../../document/types';

type Looks = Omit<
  ComponentProps<typeof MultiSelectDropDownWithTitle<NarrativeTag, 'id'>>,
  'data' | 'labelField' | 'valueField' | 'value' | 'onSelect'
>;

interface TagPickerProps extends Looks {
  /** Tags or summary ratings. */
  offered: readonly NarrativeTag[] | undefined;
  chosen: readonly NarrativeTag[];
  /** In the order of `offered`. */
  onChange(chosen: NarrativeTag[]): void;
}

export function TagPicker({ offered = [], chosen, onChange, ...looks }: TagPickerProps) {
  // A comment may carry a tag that the company has removed since.
  const data = [...offered, ...chosen.filter((tag) => !offered.some(({ id }) => id === tag.id))];
  return (
    <MultiSelectDropDownWithTitle
      {...looks}
      data={data}
      labelField="name"
      valueField="id"
      maxSelect={100}
      value={chosen.map(({ id }) => id)}
      onSelect={(ids) => onChange(data.filter(({ id }) => ids.includes(id)))}
    />
  );
}
