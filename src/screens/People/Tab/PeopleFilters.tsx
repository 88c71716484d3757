import { type ReactNode, useState } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { BlankComponent } from '@/components/display/BlankComponent';
import { LoadFailed } from '@/components/display/LoadFailed';
import { Icon } from '@/components/icons/Icon';
import { FilterCardList } from '@/components/inputs/FilterCardList';
import { QavText } from '@/components/text/QavText';
import { BODY_SEMI_BOLD } from '@/foundation/constants/componentTypes';
import type { PeopleLabel } from '@/people/personRequests';
import type { FastSearchFilterEntry } from '@/store/records';
import { siteColors } from '@/styles/appColors';

const SORTS = [
  { id: 'a-z', title: 'A-Z' },
  { id: 'newest', title: 'Newest' },
  { id: 'oldest', title: 'Oldest' },
];
const ALL = { id: '', title: 'All' };

interface PeopleFiltersProps {
  filter: FastSearchFilterEntry;
  onChange: (filter: FastSearchFilterEntry) => void;
  labelsTitle: string;
  labels: { answer?: PeopleLabel[]; hasFailed: boolean; retry: () => void };
  children: ReactNode;
}

/** The chips over a list of people. The options of an open chip take the list's place. */
export function PeopleFilters({ filter, onChange, labelsTitle, labels, children }: PeopleFiltersProps) {
  const [open, setOpen] = useState<'sort' | 'label'>();
  const chips = {
    sort: {
      title: SORTS.find(({ id }) => id === filter.sort)?.title ?? 'Sorting',
      options: SORTS,
      chosen: filter.sort,
      choose: (sort: string) => ({ sort }),
    },
    label: {
      title: labelsTitle,
      options: labels.answer && [ALL, ...labels.answer.map(({ name }) => ({ id: name, title: name }))],
      chosen: filter.types[0] ?? ALL.id,
      choose: (name: string) => ({ types: name ? [name] : [] }),
    },
  };
  const chip = open && chips[open];
  return (
    <>
      <View style={styles.bar}>
        {(['sort', 'label'] as const).map((key) => {
          const isOpen = key === open;
          const isMarked = isOpen || Boolean(chips[key].chosen);
          const color = isMarked ? siteColors.blue500 : siteColors.black;
          return (
            <Pressable
              key={key}
              role="button"
              aria-label={chips[key].title}
              aria-expanded={isOpen}
              onPress={() => setOpen(isOpen ? undefined : key)}
              style={[styles.chip, isMarked && styles.marked, isOpen && styles.open]}
            >
              <QavText type={BODY_SEMI_BOLD} selectable={false} style={{ color }}>
                {chips[key].title}
              </QavText>
              <Icon
                name={isOpen ? 'MaterialIcons/arrow-drop-up' : 'MaterialIcons/arrow-drop-down'}
                color={color}
              />
            </Pressable>
          );
        })}
      </View>
      {chip ? (
        <ScrollView role="radiogroup" contentContainerStyle={styles.options}>
          {chip.options?.map((item) => (
            <FilterCardList
              key={item.id}
              item={item}
              selectedTypeId={chip.chosen}
              onPress={(id) => {
                setOpen(undefined);
                onChange({ ...filter, ...chip.choose(id) });
              }}
            />
          )) ?? (labels.hasFailed ? <LoadFailed onRetry={labels.retry} /> : <BlankComponent />)}
        </ScrollView>
      ) : (
        children
      )}
    </>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    gap: 8,
    paddingVertical: 10,
    paddingHorizontal: 16,
    borderBottomWidth: 1,
    borderBottomColor: siteColors.borderGreyE9,
  },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    height: 36,
    paddingLeft: 14,
    paddingRight: 6,
    borderWidth: 1,
    borderColor: siteColors.lighterGrey,
    borderRadius: 18,
  },
  marked: { borderColor: siteColors.veryLightBlue, backgroundColor: siteColors.veryLightBlue },
  open: { borderColor: siteColors.darkBlue },
  options: { paddingBottom: 150 },
});
