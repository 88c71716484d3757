/*
 * Draws the controls for a filter that its parent holds: radio buttons for the kind and two menus
 * for the use and the order. It keeps no choice of its own. A press sends a whole new filter with
 * one field replaced, and the controls change when that filter comes back as a prop. The second
 * menu mixes two sorts of value in `usage`: a string is a fixed use, a number is the id of an
 * uploader.
 */
import { StyleSheet, View } from 'react-native';
import { useFetched } from '@/components/hooks/useFetched';
import { Icon } from '@/components/icons/Icon';
import { PlainText } from '@/components/text/PlainText';
import type { IconName } from '@/styles/glyphs';
import { Fonts, Theme } from '../../Assets/theme';
import { KINDS, type LibraryFilter, SORTS, USAGES } from '../../document/mediaLibrary/filters';
import { GetAllUsers } from '../../library/lists';
import { Touchable } from '../buttons/Touchable';
import { FloatingList } from '../lists/FloatingList';

interface FilterBarProps {
  filter: LibraryFilter;
  /** The ids of the users that are offered. */
  uploaders: ReadonlySet<number>;
  /**
   * Gets the complete filter, with the two other fields as they were.
   */
  onChange: (filter: LibraryFilter) => void;
}

interface FilterOption<Value> {
  value: Value;
  label: string;
  /**
   * Draws a line above this option, to part it from those before.
   */
  startsGroup?: boolean;
}

/**
 * The table's keys serve as value and as label, in the order they are written there. Renaming a
 * key therefore changes what the user reads.
 */
const choicesOf = <Name extends string>(table: Record<Name, unknown>): FilterOption<Name>[] =>
  (Object.keys(table) as Name[]).map((value) => ({ value, label: value }));

/** The kind, the use or uploader, and the order of the library's grid. On a phone it takes two rows. */
export function FilterBar({ filter, uploaders, onChange }: FilterBarProps) {
  // Until there is an answer the list is empty, and the menu offers the fixed uses alone.
  const { answer: users = [] } = useFetched(GetAllUsers, undefined);
  const { kind, usage, sort } = filter;
  // The index is counted after the filter, so the line stands above the first user that is
  // offered, wherever that user is in the full list. With users 4, 7 and 9 and uploaders 7 and 9,
  // user 7 gets index 0 and starts the group, and 9 does not.
  const usages: FilterOption<LibraryFilter['usage']>[] = [
    ...choicesOf(USAGES),
    ...users
      .filter(({ user_id }) => uploaders.has(user_id))
      .map(({ user_id, full_name }, index) => ({ value: user_id, label: full_name, startsGroup: !index })),
  ];
  // The name of a chosen uploader is looked up among all users, not just the offered ones. It
  // therefore stays readable when another kind is picked in which that user has no files.
  return (
    <View style={styles.bar}>
      <View role="radiogroup" aria-label="Kind" style={[styles.part, styles.segments]}>
        {choicesOf(KINDS).map(({ value }, index) => (
          <Touchable
            key={value}
            role="radio"
            aria-checked={value === kind}
            onPress={() => onChange({ ...filter, kind: value })}
            style={[styles.segment, index > 0 && styles.joined, value === kind && styles.active]}
          >
            <PlainText style={[styles.segmentText, value === kind && styles.activeText]}>{value}</PlainText>
          </Touchable>
        ))}
      </View>
      <View style={[styles.part, styles.menus]}>
        <Menu
          name="Filter"
          icon="MaterialCommunityIcons/filter-variant"
          text={typeof usage === 'number' ? users.find((user) => user.user_id === usage)?.first_name : usage}
          choices={usages}
          chosen={usage}
          onChoose={(value) => onChange({ ...filter, usage: value })}
        />
        <Menu
          name="Sort"
          icon="MaterialCommunityIcons/swap-vertical"
          text={sort}
          choices={choicesOf(SORTS)}
          chosen={sort}
          onChoose={(value) => onChange({ ...filter, sort: value })}
        />
      </View>
    </View>
  );
}

interface MenuProps<Value> {
  name: string;
  icon: IconName;
  /**
   * What the closed menu shows. Empty or absent, as for a user id that is not found, it becomes
   * 'Select Option'.
   */
  text?: string;
  choices: FilterOption<Value>[];
  chosen: Value;
  onChoose: (value: Value) => void;
}

/**
 * The comma in `<Value,>` keeps the parser from reading the type parameter as a JSX tag. The icon
 * and text inside are hidden from screen readers and take no touches, so the list around them gets
 * the press and gives the name.
 */
const Menu = <Value,>({ name, icon, text, choices, chosen, onChoose }: MenuProps<Value>) => (
  <FloatingList
    aria-label={name}
    data={choices}
    labelField="label"
    valueField="value"
    isSelected={({ value }) => value === chosen}
    closesOn={() => true}
    onPick={({ value }) => onChoose(value)}
    renderItem={({ label, startsGroup }) => (
      <>
        {startsGroup && <View style={styles.divider} />}
        <PlainText numberOfLines={1} style={styles.text}>
          {label}
        </PlainText>
      </>
    )}
    style={styles.menu}
  >
    <View aria-hidden style={styles.shown}>
      <Icon name={icon} size={18} color={Theme.PRIMARY_GREY} />
      <PlainText numberOfLines={1} style={styles.text}>
        {text || 'Select Option'}
      </PlainText>
    </View>
  </FloatingList>
);

/**
 * Each part asks for 280, so one row needs 280 + 10 + 280 and twice 16 of padding, 602 in all. A
 * phone 390 wide has 358 inside the padding, so the menus wrap and both parts grow to the full
 * width.
 */
const styles = StyleSheet.create({
  bar: { paddingHorizontal: 16, paddingVertical: 10, flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  part: { flexGrow: 1, flexBasis: 280, flexDirection: 'row' },
  segments: { borderWidth: 1, borderRadius: 4, borderColor: Theme.SECONDARY_BLUE, overflow: 'hidden' },
  segment: { flex: 1, minHeight: 43, alignItems: 'center', justifyContent: 'center', outlineOffset: -4 },
  joined: { borderLeftWidth: 1, borderColor: Theme.SECONDARY_BLUE },
  active: { backgroundColor: Theme.SECONDARY_BLUE },
  segmentText: { fontFamily: Fonts.SemiBold, fontSize: 15, color: Theme.SECONDARY_BLUE },
  activeText: { color: Theme.White },
  menus: { gap: 10 },
  menu: { flex: 1, paddingRight: 28 },
  shown: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 6, pointerEvents: 'none' },
  text: { flex: 1, fontSize: 16, color: Theme.BLACK },
  divider: { position: 'absolute', top: 0, right: 0, left: 0, height: 1, backgroundColor: Theme.LIGHT_GREY },
});
