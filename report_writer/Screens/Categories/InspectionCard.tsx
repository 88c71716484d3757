/*
 * Draws a category or line as a card, in two forms that share the name part and the styles. The
 * memoised card of the category list adds a progress bar behind the name, colour dots and a menu
 * button, with its looks worked out by cardLooks. The plain card shows the name and whatever
 * controls the screen passes as children. Both can blink to point out a fresh duplicate.
 */
import { memo, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { PlainText } from '@/components/text/PlainText';
import { Fonts, Theme } from '../../Assets/theme';
import { IconButton } from '../../Components/buttons/IconButton';
import { Touchable } from '../../Components/buttons/Touchable';
import { Blink } from '../../Components/display/Blink';
import { FlagDots } from '../../Components/display/FlagDots';
import { cardLooks } from '../../document/categories/cardLooks';
import { categoryColorCodes, isPrintable } from '../../document/categories/listing';
import type { Place } from '../../document/find';
import type { InspectorFlag, ReportCategory } from '../../document/types';

interface InspectionCardProps {
  template: string;
  /**
   * Compared by identity in the memo, so an edit must give a changed category a new object and
   * leave the others' objects as they are.
   */
  category: ReportCategory;
  /**
   * A form's category has no progress bar.
   */
  isOfForm: boolean;
  /** The report's colour indicators. */
  flags: InspectorFlag[] | undefined;
  /**
   * A plain flag rather than the place of the copy, so that a new copy changes this prop just for
   * the cards that start or stop blinking.
   */
  blinks: boolean;
  /**
   * Both handlers receive the place from the card. They must keep their identity between draws,
   * since a new function per draw would defeat the memo.
   */
  onOpen: (at: Place) => void;
  onMenu: (at: Place) => void;
}

/** A category on the category list. The list stays mounted under every editor, so only a changed card may draw. */
export const InspectionCard = memo(
  ({ template, category, isOfForm, flags, blinks, onOpen, onMenu }: InspectionCardProps) => {
    // Worked out on each draw of the card, which makes its calls a count of the draws.
    const { percentage, isGrey, isMenuGrey } = cardLooks(category, isOfForm);
    const at = { template, category: category.uuid };
    // The bar comes before the touchable and lies absolutely under it, so it fills the card behind
    // the name. Its width keeps the exact percentage while the spoken value is rounded: 33.4 gives
    // a width of 33.4% and a value of 33. While a card blinks, the grey backgrounds and the
    // printer-off icon are held back.
    return (
      <View style={[styles.card, isGrey && !blinks && styles.grey]}>
        {blinks && <Blink />}
        <View style={styles.fill}>
          {!isOfForm && (
            <View
              accessible
              role="progressbar"
              aria-label={`${category.prompt} completion`}
              aria-valuenow={Math.round(percentage)}
              aria-valuemin={0}
              aria-valuemax={100}
              style={styles.track}
            >
              <View style={[styles.bar, { width: `${percentage}%` }]} />
            </View>
          )}
          <Touchable aria-label={category.prompt} onPress={() => onOpen(at)} style={styles.body}>
            <FlagDots flags={categoryColorCodes(category, flags)} plusColor={Theme.BLACK} />
            <Name name={category.prompt} isPrinted={blinks || isPrintable(category)} />
            <Icon name="MaterialIcons/chevron-right" size={26} color={Theme.PRIMARY_GREY} />
          </Touchable>
        </View>
        <IconButton
          icon="Ionicons/ellipsis-vertical"
          label={`Options for ${category.prompt}`}
          size={18}
          onPress={() => onMenu(at)}
          style={[styles.menu, isMenuGrey && !blinks && styles.grey]}
        />
      </View>
    );
  },
);

interface NameProps {
  name: string;
  /**
   * Only false brings up the icon.
   */
  isPrinted?: boolean;
}

/**
 * Returns a fragment, so the name and icon become direct children of the caller's row and take its
 * gap. The default turns an undefined `isPrinted` into true.
 */
const Name = ({ name, isPrinted = true }: NameProps) => (
  <>
    <PlainText numberOfLines={1} style={styles.name}>
      {name}
    </PlainText>
    {!isPrinted && (
      <View accessible role="img" aria-label="Not printed">
        <Icon name="MaterialCommunityIcons/printer-off-outline" size={20} color={Theme.DARK_GREY} />
      </View>
    )}
  </>
);

/** A category or line on the edit and reorder screens: its name, then the screen's controls. */
export const PlainCard = ({
  blinks,
  children,
  ...name
}: NameProps & { blinks?: boolean; children: ReactNode }) => (
  <View style={[styles.card, styles.plain]}>
    {blinks && <Blink />}
    <View style={[styles.body, styles.fill]}>
      <Name {...name} />
    </View>
    {children}
  </View>
);

// The card clips whatever lies outside it.
const innerFocusRing = { outlineOffset: -3 };

/**
 * `card` clips its content, which keeps the square-edged bar inside the rounded corners. `body`
 * and `menu` are both 54 high so that the two halves line up, and `fill` gives the name the width
 * the controls leave.
 */
const styles = StyleSheet.create({
  card: {
    marginHorizontal: 16,
    marginVertical: 4,
    flexDirection: 'row',
    overflow: 'hidden',
    borderWidth: 1,
    borderRadius: 8,
    borderColor: Theme.border_color,
    backgroundColor: Theme.White,
  },
  plain: { alignItems: 'center', paddingRight: 4 },
  grey: { backgroundColor: Theme.grey_4 },
  fill: { flex: 1 },
  track: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 },
  bar: { height: '100%', backgroundColor: Theme.PERCENTAGE_BLUE },
  body: {
    ...innerFocusRing,
    height: 54,
    paddingLeft: 14,
    paddingRight: 4,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
  },
  name: { flex: 1, fontFamily: Fonts.SemiBold, fontSize: 16, color: Theme.BLACK },
  menu: {
    ...innerFocusRing,
    width: 46,
    height: 54,
    borderRadius: 0,
    borderLeftWidth: 1,
    borderColor: Theme.border_color,
    backgroundColor: Theme.lightergrey,
  },
});
