import { Pressable, StyleSheet, View } from 'react-native';
import { QavText } from '@/components/text/QavText';
import { LABEL_REGULAR, ORDER_DETAILS_CARD_KEY } from '@/foundation/constants/componentTypes';
import { siteColors } from '@/styles/appColors';
import { Chevron } from './Card';

interface InfoRowProps {
  label: string;
  value: string;
  /** Without it the row can't be pressed. */
  onPress?: () => void;
  /** The value keeps to one line. */
  isShort?: boolean;
}

/** One fact about an order, such as its client, under its label. */
export const InfoRow = ({ label, value, onPress, isShort = false }: InfoRowProps) => (
  <Pressable
    role={onPress && 'button'}
    accessible={Boolean(onPress)}
    focusable={Boolean(onPress)}
    disabled={!onPress}
    onPress={onPress}
    style={({ pressed }) => [styles.row, pressed && styles.pressed]}
  >
    <View style={styles.texts}>
      <QavText type={LABEL_REGULAR} selectable={!onPress}>
        {label}
      </QavText>
      <QavText type={ORDER_DETAILS_CARD_KEY} selectable={!onPress} numberOflines={isShort ? 1 : 0}>
        {value}
      </QavText>
    </View>
    {onPress && <Chevron />}
  </Pressable>
);

interface AccessBoxesProps {
  occupied?: string;
  gateCode?: string;
}

/** What the inspector needs at the door. */
export const AccessBoxes = ({ occupied, gateCode }: AccessBoxesProps) =>
  occupied || gateCode !== undefined ? (
    <View style={styles.boxes}>
      {occupied ? <AccessBox label="Occupied" value={occupied} /> : null}
      {gateCode !== undefined && <AccessBox label="Gate Code" value={gateCode} />}
    </View>
  ) : null;

const AccessBox = ({ label, value }: { label: string; value: string }) => (
  <View style={styles.box}>
    <QavText type={LABEL_REGULAR}>{label}</QavText>
    <QavText type={ORDER_DETAILS_CARD_KEY}>{value}</QavText>
  </View>
);

const styles = StyleSheet.create({
  row: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingVertical: 8,
    marginHorizontal: 16,
    borderBottomWidth: 1,
    borderBottomColor: siteColors.borderGreyE9,
  },
  pressed: { backgroundColor: siteColors.lighterBlue },
  texts: { flex: 1 },
  boxes: { flexDirection: 'row', gap: 12, marginTop: 12, marginBottom: 4, marginHorizontal: 16 },
  box: { flex: 1, padding: 12, borderRadius: 8, backgroundColor: siteColors.lightGreyF7 },
});
