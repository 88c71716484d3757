/*
 * Draws the pieces above a category's lines: a block of role chips and a link row with a title and
 * a chevron. The chips are read from the document for the given place, while the link gets its
 * name, size and handler from the parent.
 */
import { StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { PlainText } from '@/components/text/PlainText';
import { Fonts, Theme } from '../../Assets/theme';
import { Touchable } from '../../Components/buttons/Touchable';
import { headerDots } from '../../Components/page/headerDots';
import type { Place } from '../../document/find';
import { Strings } from '../../foundation/strings';
import { useDocument } from '../../store/hooks';

/** Who is responsible for the category or one of its lines. */
export function AssignedRoles({ at }: { at: Place }) {
  const roles = useDocument((report) => headerDots(report, at));
  // Drops the heading and the padding too, so a category without roles leaves no gap.
  if (roles.length === 0) return null;
  // The defaults in the map apply to undefined alone: a role without a name reads "PRIMARY
  // INSPECTOR" and one without a colour gets a white dot, but an empty name would stay empty.
  return (
    <View style={styles.roles}>
      <PlainText role="heading" style={styles.heading}>
        {Strings.ASSIGNED_ROLES}
      </PlainText>
      {roles.map(({ guid, name = 'PRIMARY INSPECTOR', color_code = Theme.White }) => (
        <View key={guid} style={styles.chip}>
          <View style={[styles.dot, { backgroundColor: color_code }]} />
          <PlainText style={styles.role}>{name}</PlainText>
        </View>
      ))}
    </View>
  );
}

interface TitleWithArrowProps {
  name: string;
  isLarge: boolean;
  onPress: () => void;
}

/**
 * The large style comes second in the array, so it raises the font size from 16 to 18 and leaves
 * family and colour alone.
 */
export const TitleWithArrow = ({ name, isLarge, onPress }: TitleWithArrowProps) => (
  <Touchable aria-label={name} onPress={onPress} style={styles.link}>
    <PlainText style={[styles.name, isLarge && styles.large]}>{name}</PlainText>
    <Icon name="MaterialIcons/chevron-right" size={26} color={Theme.MIDGREY} />
  </Touchable>
);

/**
 * The heading's full width fills the first row of the wrapping block and pushes the chips below
 * it. A chip is at most as wide as the block, and its text may shrink, so a long role name wraps
 * inside the chip.
 */
const styles = StyleSheet.create({
  roles: { paddingHorizontal: 16, paddingTop: 14, flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  heading: { width: '100%', fontFamily: Fonts.SemiBold, fontSize: 12, color: Theme.DISABLED },
  chip: {
    maxWidth: '100%',
    paddingHorizontal: 10,
    paddingVertical: 6,
    borderRadius: 14,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    backgroundColor: Theme.BG_GREY,
  },
  dot: { width: 15, height: 15, borderRadius: 8 },
  role: {
    flexShrink: 1,
    fontFamily: Fonts.SemiBold,
    fontSize: 12,
    textTransform: 'uppercase',
    color: Theme.DARKEST_GREY,
  },
  link: {
    minHeight: 54,
    paddingLeft: 16,
    paddingRight: 4,
    flexDirection: 'row',
    alignItems: 'center',
    borderBottomWidth: 1,
    borderColor: Theme.LIGHT_GREY_BORDER,
  },
  name: { flex: 1, fontFamily: Fonts.SemiBold, fontSize: 16, color: Theme.BLACK },
  large: { fontSize: 18 },
});
