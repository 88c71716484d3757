import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { PlainText } from '@/components/text/PlainText';
import { Fonts, Theme } from '../../Assets/theme';
import { Touchable } from '../../Components/buttons/Touchable';

export const NO_LOCATION = 'Add a descriptive location.';

/** A part of the Details tab, with a rule under it. */
export const Section = ({ name, children }: { name?: string; children: ReactNode }) => (
  <View role="group" aria-label={name} style={styles.section}>
    {children}
  </View>
);

/** An answer, or the hint that stands in its place. */
export const Answer = ({ text, hint }: { text?: string; hint?: string }) => (
  <PlainText style={[styles.answer, !text && styles.hint]}>{text || hint}</PlainText>
);

interface ItemWithDescriptionProps {
  title: string;
  /** Stands under the title, and is pressed with it. */
  children?: ReactNode;
  onPressItem: () => void;
}

/** The title of a section, which opens its editor. */
export const ItemWithDescription = ({ title, children, onPressItem }: ItemWithDescriptionProps) => (
  <Touchable onPress={onPressItem} style={styles.item}>
    <View style={styles.head}>
      <PlainText style={styles.title}>{title}</PlainText>
      <Icon name="MaterialIcons/chevron-right" size={26} color={Theme.MIDGREY} />
    </View>
    {children}
  </Touchable>
);

/** A title over a box that opens an editor, under a chosen comment. */
export const SubItemWithDescription = ({ title, children, onPressItem }: ItemWithDescriptionProps) => (
  <Touchable onPress={onPressItem} style={styles.subItem}>
    <PlainText style={styles.subTitle}>{title}</PlainText>
    <View style={styles.box}>{children}</View>
  </Touchable>
);

const styles = StyleSheet.create({
  section: { paddingTop: 4, paddingBottom: 12, borderBottomWidth: 1, borderColor: Theme.LIGHT_GREY_BORDER },
  item: { paddingLeft: 16, paddingRight: 8 },
  head: { minHeight: 44, flexDirection: 'row', alignItems: 'center' },
  title: { flex: 1, fontFamily: Fonts.SemiBold, fontSize: 18, color: Theme.BLACK },
  answer: { flexShrink: 1, fontSize: 16, lineHeight: 22, color: Theme.BLACK },
  hint: { color: Theme.DISABLED },
  subItem: {
    marginHorizontal: 16,
    paddingVertical: 10,
    borderTopWidth: 1,
    borderColor: Theme.LIGHT_GREY_BORDER,
  },
  subTitle: { marginBottom: 6, fontFamily: Fonts.SemiBold, fontSize: 17, color: Theme.BLACK },
  box: {
    minHeight: 46,
    padding: 9,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    alignContent: 'center',
    gap: 10,
    borderWidth: 1,
    borderRadius: 6,
    borderColor: Theme.TextInputOutline_GREY,
  },
});
