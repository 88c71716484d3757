import { FlashList } from '@shopify/flash-list';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { PressableChoice } from '@/components/buttons/PressableChoice';
import { WideButton } from '@/components/buttons/WideButton';
import { LoadFailed } from '@/components/display/LoadFailed';
import { Icon } from '@/components/icons/Icon';
import { Sheet } from '@/components/overlays/Sheet';
import { QavText } from '@/components/text/QavText';
import { BODY_BOLD, ORDER_DETAILS_CARD_VALUE, OUTLINE } from '@/foundation/constants/componentTypes';
import { NEW_CUSTOM_LIST } from '@/orders/search/customLists';
import type { Inspector } from '@/orders/search/inspectors';
import { notices } from '@/platform/notices';
import { siteColors } from '@/styles/appColors';
import { ListNote } from '../ResultList';
import { InspectorChips } from './InspectorChips';
import { NameForm } from './NameForm';
import { hasUnsavedChanges, type PickerRow, pickerRows } from './pickerRows';
import type { CustomLists } from './useCustomLists';

interface CustomListPickerProps {
  users: readonly Inspector[];
  customLists: CustomLists;
  onApply: () => void;
}

export function CustomListPicker({ users, customLists, onApply }: CustomListPickerProps) {
  const { lists, choice, choose, toggle } = customLists;
  const { current, selection } = choice;
  const [isNaming, setNaming] = useState(false);
  const isNew = current === NEW_CUSTOM_LIST;
  const isEmpty = selection.length === 0;

  const press = (row: PickerRow) => {
    if (row.kind === 'user') toggle(row.user.intId);
    else if (row.kind === 'list' && row.isCurrent && !isNew) setNaming(true);
    else if (row.kind === 'list') choose(row.list);
  };
  const askToDelete = () =>
    notices.alert('Delete custom list?', 'Are you sure you want to delete this \nsaved custom list?', [
      { text: 'Delete', onPress: customLists.remove },
      { text: 'Cancel', style: 'destructive' },
    ]);

  return (
    <>
      <InspectorChips
        users={users.filter(({ intId }) => selection.includes(intId))}
        lookOf={(id) => (current.userIds.includes(id) ? 'solid' : 'light')}
        action={isNew || selection.length > 1 ? 'remove' : undefined}
        onPress={toggle}
      />
      {customLists.hasFailed && <LoadFailed onRetry={customLists.retry} />}
      <FlashList
        data={pickerRows(lists, users, choice)}
        renderItem={({ item }) => <Row row={item} onPress={() => press(item)} />}
        keyExtractor={({ key }) => key}
        getItemType={({ kind }) => kind}
        maintainVisibleContentPosition={{ disabled: true }}
        ListFooterComponent={users.length === 0 ? <ListNote text="No inspectors" /> : null}
      />
      <View style={styles.buttons}>
        {hasUnsavedChanges(choice) ? (
          <>
            <WideButton type={OUTLINE} text="Cancel" onPress={() => choose(current)} />
            <WideButton text="Update" disabled={isEmpty} onPress={customLists.update} />
          </>
        ) : (
          <>
            {isNew ? (
              <WideButton
                type={OUTLINE}
                text="Save Custom List"
                disabled={isEmpty}
                onPress={() => setNaming(true)}
              />
            ) : (
              <WideButton
                type={OUTLINE}
                text="Delete"
                onPress={askToDelete}
                buttonStyle={styles.redBorder}
                labelStyle={styles.red}
              />
            )}
            <WideButton text="Apply" onPress={onApply} />
          </>
        )}
      </View>
      <Sheet title="Name Custom List" isOpen={isNaming} onClose={() => setNaming(false)} share={0.7}>
        <NameForm
          name={isNew ? '' : current.customListName}
          others={customLists.otherLists}
          onSave={(name) => {
            setNaming(false);
            void customLists.name(name);
          }}
        />
      </Sheet>
    </>
  );
}

/** The office's colour for users who have chosen none; it would not show on white. */
const NO_COLOR = 'eeeeee';

function Row({ row, onPress }: { row: PickerRow; onPress: () => void }) {
  if (row.kind === 'header')
    return (
      <QavText role="heading" type={BODY_BOLD} style={styles.header}>
        {row.title}
      </QavText>
    );
  const isUser = row.kind === 'user';
  const name = isUser ? row.user.name : row.list.customListName;
  const isOn = isUser ? row.isSelected : row.isCurrent;
  const isSaved = isUser && row.isSaved;
  const isBlue = isOn && !isSaved;
  const hasColor = isUser && row.user.color !== '' && row.user.color.toLowerCase() !== NO_COLOR;
  return (
    <PressableChoice
      role={isUser ? 'checkbox' : 'radio'}
      aria-label={name}
      aria-checked={isOn}
      onPress={onPress}
      style={[styles.row, isBlue && styles.chosen, isSaved && styles.saved]}
    >
      <View style={[styles.bar, hasColor && { backgroundColor: `#${row.user.color}` }]} />
      <QavText
        type={ORDER_DETAILS_CARD_VALUE}
        selectable={false}
        style={[styles.name, isBlue && styles.blue]}
      >
        {name}
      </QavText>
      {(isOn || isUser) && (
        <Icon
          name={isOn ? 'MaterialIcons/check' : 'MaterialIcons/add'}
          size={22}
          color={isBlue ? siteColors.blue500 : siteColors.darkGrey}
        />
      )}
    </PressableChoice>
  );
}

const styles = StyleSheet.create({
  header: { paddingHorizontal: 16, paddingTop: 12, paddingBottom: 4 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 48, paddingHorizontal: 16 },
  chosen: { backgroundColor: siteColors.veryLightBlue },
  saved: { backgroundColor: siteColors.lightGrey },
  bar: { width: 4, height: 28, borderRadius: 2, backgroundColor: siteColors.blue500 },
  name: { flex: 1 },
  blue: { color: siteColors.blue500 },
  buttons: {
    gap: 8,
    paddingHorizontal: 16,
    paddingVertical: 12,
    borderTopWidth: 1,
    borderColor: siteColors.borderGreyE9,
  },
  red: { color: siteColors.darkRed },
  redBorder: { borderColor: siteColors.darkRed },
});
