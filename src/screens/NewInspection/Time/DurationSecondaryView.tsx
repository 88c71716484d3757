import { FlashList } from '@shopify/flash-list';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Titled } from '@/components/buttons/TitleCard';
import { NothingFound } from '@/components/display/NothingFound';
import { SearchBar } from '@/components/inputs/SearchBar';
import { QavText } from '@/components/text/QavText';
import { TITLE } from '@/foundation/constants/componentTypes';
import { ChoiceRow } from '@/screens/OrderSteps/ChoiceRow';

interface DurationSecondaryViewProps {
  title: string;
  choices: readonly Titled<string>[];
  chosenId?: string | null;
  hasSearch?: boolean;
  onSelect: (id: string) => void;
}

/** The list from which an inspector or a duration is picked. */
export function DurationSecondaryView({
  title,
  choices,
  chosenId,
  hasSearch,
  onSelect,
}: DurationSecondaryViewProps) {
  const [wanted, setWanted] = useState('');
  return (
    <View style={styles.page}>
      <QavText role="heading" type={TITLE}>
        {title}
      </QavText>
      {hasSearch && <SearchBar placeholder="Search" onSearch={setWanted} style={styles.bar} />}
      <FlashList
        data={choices.filter((choice) => choice.title.toLowerCase().includes(wanted.toLowerCase()))}
        extraData={chosenId}
        keyboardShouldPersistTaps="handled"
        maintainVisibleContentPosition={{ disabled: true }}
        ListEmptyComponent={<NothingFound text="No record found" />}
        renderItem={({ item }) => (
          <ChoiceRow title={item.title} isChosen={item.id === chosenId} onPress={() => onSelect(item.id)} />
        )}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, gap: 12, paddingTop: 8, paddingHorizontal: 16 },
  bar: { marginVertical: 0 },
});
