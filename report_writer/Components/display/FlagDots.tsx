/*
 * Draws the first three flags as overlapping dots: two stacked in a column, the third beside them.
 * The cluster is a single image to screen readers, and its label names all flags, including those
 * without a dot.
 */
import { StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { Theme } from '../../Assets/theme';
import type { InspectorFlag } from '../../document/types';
import { Circledots } from './Circledots';

interface FlagDotsProps {
  flags: readonly Pick<InspectorFlag, 'name' | 'color_code'>[];
  plusColor?: string;
}

/** Up to three colour indicators in a cluster, and a plus when there are more. */
export function FlagDots({ flags, plusColor = Theme.White }: FlagDotsProps) {
  // Missing flags come out undefined and are skipped: none draws nothing, two fill the column, and
  // five give three dots and the plus.
  const [first, second, third] = flags;
  if (!first) return null;
  return (
    <View
      accessible
      role="img"
      aria-label={`Color indicators: ${flags.map(({ name }) => name).join(', ')}`}
      style={styles.cluster}
    >
      <View>
        <Circledots color={first.color_code} />
        {second && <Circledots color={second.color_code} />}
      </View>
      {third && <Circledots color={third.color_code} thirdDot />}
      {flags.length > 3 && (
        <Icon name="MaterialCommunityIcons/plus-thick" size={13} color={plusColor} style={styles.plus} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  cluster: { flexDirection: 'row', alignItems: 'center' },
  plus: { position: 'absolute', top: -4, right: -4 },
});
