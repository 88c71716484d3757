import { FlashList } from '@shopify/flash-list';
import { useState } from 'react';
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { BlankComponent } from '@/components/display/BlankComponent';
import { LoadFailed } from '@/components/display/LoadFailed';
import { NothingFound } from '@/components/display/NothingFound';
import { QavText } from '@/components/text/QavText';
import { BODY_SEMI_BOLD, SUB_BODY_REGULAR } from '@/foundation/constants/componentTypes';
import { useIsShown } from '@/navigation/headers/TopTabs';
import { getAgentPhotoUrl, type PeopleSearchRecord, shownPeople } from '@/people/peopleSearch';
import { siteColors } from '@/styles/appColors';
import { PersonActions } from './PersonActions';

interface FastSearchListProps {
  items: readonly PeopleSearchRecord[];
  isLoading: boolean;
  hasFailed: boolean;
  retry: () => void;
  loadMore?: () => void;
  refresh?: () => void;
  isRefreshing?: boolean;
  /** Each row says whether it is an agent or a client. */
  hasTags?: boolean;
}

const PHOTO_SIZE = 28;

export function FastSearchList({
  items,
  isLoading,
  hasFailed,
  retry,
  loadMore,
  refresh,
  isRefreshing = false,
  hasTags,
}: FastSearchListProps) {
  const [chosen, setChosen] = useState<PeopleSearchRecord>();
  // A hidden list has no height, so its end always counts as reached.
  const isShown = useIsShown();
  const people = shownPeople(items);
  const footer = (
    <View style={styles.footer}>
      {isLoading && <BlankComponent />}
      {hasFailed && <LoadFailed onRetry={retry} />}
      {people.length === 0 && !isLoading && !isRefreshing && !hasFailed && (
        <NothingFound text="No records found" />
      )}
    </View>
  );
  return (
    <View style={styles.list}>
      <FlashList
        data={people}
        keyExtractor={({ uuid = '' }, index) => uuid + index}
        renderItem={({ item }) => (
          <PersonRow person={item} hasTag={hasTags} onPress={() => setChosen(item)} />
        )}
        maintainVisibleContentPosition={{ disabled: true }}
        keyboardShouldPersistTaps="handled"
        onEndReached={isShown ? loadMore : undefined}
        onEndReachedThreshold={0.1}
        onRefresh={refresh}
        refreshing={isRefreshing}
        ListFooterComponent={footer}
      />
      {chosen && <PersonActions person={chosen} onClose={() => setChosen(undefined)} />}
    </View>
  );
}

function PersonRow({
  person,
  hasTag,
  onPress,
}: {
  person: PeopleSearchRecord;
  hasTag?: boolean;
  onPress: () => void;
}) {
  const uri = getAgentPhotoUrl(person, PHOTO_SIZE);
  return (
    <Pressable
      role="button"
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      {uri ? (
        <Image key={uri} aria-hidden source={{ uri }} style={styles.photo} />
      ) : (
        <View style={styles.photo} />
      )}
      <QavText type={BODY_SEMI_BOLD} selectable={false} numberOflines={1} style={styles.name}>
        {person.name || person.email}
      </QavText>
      {hasTag && (
        <QavText type={SUB_BODY_REGULAR} selectable={false} style={styles.tag}>
          {person.type === 'agent' ? 'Agent' : 'Client'}
        </QavText>
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  list: { flex: 1, backgroundColor: siteColors.lightGrey },
  // The last row must scroll clear of the floating button.
  footer: { paddingBottom: 96 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    height: 60,
    paddingHorizontal: 16,
    borderBottomWidth: 1,
    borderBottomColor: siteColors.borderGreyE9,
    backgroundColor: siteColors.white,
  },
  pressed: { backgroundColor: siteColors.lighterBlue },
  photo: {
    width: PHOTO_SIZE,
    height: PHOTO_SIZE,
    borderWidth: 1,
    borderColor: siteColors.darkGrey,
    borderRadius: PHOTO_SIZE / 2,
    backgroundColor: siteColors.mercuryGrey,
  },
  name: { flex: 1 },
  tag: {
    overflow: 'hidden',
    paddingVertical: 4,
    paddingHorizontal: 8,
    borderRadius: 4,
    backgroundColor: siteColors.lightGrey,
  },
});
