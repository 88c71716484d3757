import { StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { PlainText } from '@/components/text/PlainText';
import type { IconName } from '@/styles/glyphs';
import { Fonts, Theme } from '../../Assets/theme';
import { Touchable } from '../../Components/buttons/Touchable';
import { TitleSingle } from '../../Components/text/titles';

interface RowProps {
  heading: string;
  description: string;
  onPress(): void;
}

const Chevron = () => <Icon name="MaterialIcons/chevron-right" size={26} color={Theme.MIDGREY} />;

/** A row of the review block. */
export const HeadingWithDiscription = ({ heading, description, onPress }: RowProps) => (
  <Touchable aria-label={`${heading}: ${description}`} onPress={onPress} style={styles.row}>
    <View style={styles.texts}>
      <PlainText style={styles.heading}>{`${heading} `}</PlainText>
      {description ? <PlainText style={styles.description}>{description}</PlainText> : null}
    </View>
    <Chevron />
  </Touchable>
);

/** A framed row under its caption. */
export const DescriptionButtons = ({
  heading,
  description,
  icon,
  onPress,
}: RowProps & { icon: IconName }) => (
  <>
    <TitleSingle name={heading} />
    <Touchable aria-label={`${heading}: ${description}`} onPress={onPress} style={styles.frame}>
      <Icon name={icon} size={22} color={Theme.PRIMARY_GREY} />
      <PlainText style={[styles.texts, styles.framed]}>{description}</PlainText>
      <Chevron />
    </Touchable>
  </>
);

const styles = StyleSheet.create({
  row: {
    minHeight: 68,
    marginHorizontal: 16,
    paddingVertical: 12,
    flexDirection: 'row',
    alignItems: 'center',
    borderTopWidth: 1,
    borderColor: Theme.LIGHT_GREY_BORDER,
  },
  texts: { flex: 1 },
  heading: { fontFamily: Fonts.SemiBold, fontSize: 17, color: Theme.BLACK },
  description: { marginTop: 2, fontSize: 14, color: Theme.PRIMARY_GREY },
  frame: {
    minHeight: 52,
    marginHorizontal: 16,
    marginBottom: 10,
    paddingLeft: 14,
    paddingRight: 8,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    borderWidth: 1,
    borderRadius: 4,
    borderColor: Theme.border_color,
  },
  framed: { fontSize: 15, color: Theme.BLACK },
});
