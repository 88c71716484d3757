import { Pressable, StyleSheet, View } from 'react-native';
import type { MapEvent } from '@/calendar/mapEvent';
import { QavText } from '@/components/QavText';
import { SvgIcon } from '@/components/SvgIcon';
import { BODY_REGULAR, BODY_SEMI_BOLD, TITLE_SEMI_BOLD16 } from '@/foundation/componentTypes';
import { siteColors } from '@/styles/appColors';
import { pinImage } from '@/styles/pinImage';

interface PinCardProps {
  pin: MapEvent;
  onOpen: (pin: MapEvent) => void;
}

/** An appointment under the map. */
export const PinCard = ({ pin, onOpen }: PinCardProps) => (
  <Pressable
    role="button"
    aria-label={`${pin.pinSequence}: ${pin.summary}`}
    onPress={() => onOpen(pin)}
    style={({ pressed }) => [styles.card, pressed && styles.pressed]}
  >
    <SvgIcon xml={pinImage(`${pin.pinColor}${pin.pinSequence}`)} />
    <View style={styles.texts}>
      <QavText type={TITLE_SEMI_BOLD16} selectable={false}>
        {pin.summary}
      </QavText>
      <QavText type={BODY_SEMI_BOLD} selectable={false}>
        {pin.time}
      </QavText>
      <QavText type={BODY_REGULAR} selectable={false}>
        {pin.clientDisplay}
      </QavText>
    </View>
  </Pressable>
);

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    gap: 12,
    padding: 12,
    borderRadius: 8,
    backgroundColor: siteColors.white,
  },
  pressed: { opacity: 0.7 },
  texts: { flex: 1, gap: 4 },
});
