/*
 * Draws a coloured swatch beside a name, wholly from its props. The small form shrinks the swatch,
 * the flag and the text together.
 */
import { StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { PlainText } from '@/components/text/PlainText';
import { Theme } from '../../Assets/theme';
import type { Chip } from '../../document/lines/lineCard';

/** A rating's colour and name. A flag marks one that goes into the summary. */
export const RatingChip = ({ name, color, isInSummary, isSmall = false }: Chip & { isSmall?: boolean }) => (
  <View style={styles.chip}>
    <View style={[styles.swatch, isSmall && styles.smallSwatch, { backgroundColor: color }]}>
      {isInSummary && <Icon name="MaterialIcons/flag" size={isSmall ? 12 : 16} color={Theme.White} />}
    </View>
    <PlainText style={[styles.name, isSmall && styles.smallName]}>{name}</PlainText>
  </View>
);

/**
 * The flag is 16 in a swatch of 28 by 26, and 12 in the small one of 16 by 16, so it fits inside
 * both. The chip and its name may shrink, so a long name gives way to its neighbours.
 */
const styles = StyleSheet.create({
  chip: { flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: 6 },
  swatch: { width: 28, height: 26, borderRadius: 3, alignItems: 'center', justifyContent: 'center' },
  smallSwatch: { width: 16, height: 16 },
  name: { flexShrink: 1, fontSize: 15, color: Theme.DARK_GREY },
  smallName: { fontSize: 13 },
});
