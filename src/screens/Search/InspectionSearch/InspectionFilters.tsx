import { type ReactNode, useState } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { InertView } from '@/components/display/InertView';
import { Icon } from '@/components/icons/Icon';
import { FilterCardList } from '@/components/inputs/FilterCardList';
import { QavText } from '@/components/text/QavText';
import { BODY_REGULAR } from '@/foundation/constants/componentTypes';
import type { SearchFilters } from '@/orders/search/fastSearch';
import { device } from '@/platform/device';
import { siteColors } from '@/styles/appColors';
import { allFilters } from './filterOptions';

interface InspectionFiltersProps {
  filters: SearchFilters;
  onChange: (change: Partial<SearchFilters>) => void;
  /** The results, which an open chip's options cover. */
  children: ReactNode;
}

export function InspectionFilters({ filters, onChange, children }: InspectionFiltersProps) {
  const [open, setOpen] = useState<(typeof allFilters)[number]>();
  return (
    <View style={styles.page}>
      <ScrollView
        horizontal
        keyboardShouldPersistTaps="handled"
        style={styles.bar}
        contentContainerStyle={styles.chips}
      >
        {allFilters.map((filter) => {
          const chosen = filter.options.find(({ id }) => id !== 'all' && id === filters[filter.field]);
          const isOpen = filter === open;
          const color = chosen || isOpen ? siteColors.blue700 : siteColors.black;
          return (
            <Pressable
              key={filter.field}
              role="button"
              aria-expanded={isOpen}
              onPress={() => {
                device.dismissKeyboard();
                setOpen(isOpen ? undefined : filter);
              }}
              style={[styles.chip, (chosen || isOpen) && styles.highlighted, isOpen && styles.open]}
            >
              <QavText type={BODY_REGULAR} selectable={false} style={{ color }}>
                {chosen?.title ?? filter.title}
              </QavText>
              <Icon
                name={isOpen ? 'MaterialIcons/expand-less' : 'MaterialIcons/expand-more'}
                size={20}
                color={color}
              />
            </Pressable>
          );
        })}
      </ScrollView>
      <View style={styles.page}>
        <InertView isInert={Boolean(open)} style={styles.page}>
          {children}
        </InertView>
        {open && (
          <ScrollView
            key={open.field}
            role="radiogroup"
            aria-label={open.title}
            style={[StyleSheet.absoluteFill, styles.options]}
          >
            {open.options.map((item) => (
              <FilterCardList
                key={item.id}
                item={item}
                selectedTypeId={filters[open.field]}
                onPress={(id) => {
                  onChange({ [open.field]: id });
                  setOpen(undefined);
                }}
              />
            ))}
          </ScrollView>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  bar: { flexGrow: 0, flexShrink: 0 },
  chips: { gap: 8, paddingHorizontal: 16, paddingVertical: 10 },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 2,
    height: 36,
    paddingLeft: 12,
    paddingRight: 6,
    borderWidth: 1,
    borderColor: siteColors.transparent,
    borderRadius: 18,
    backgroundColor: siteColors.fastSearchBackground,
  },
  highlighted: { backgroundColor: siteColors.blue100 },
  open: { borderColor: siteColors.darkBlue },
  options: { backgroundColor: siteColors.white },
});
