import { useNavigation } from '@react-navigation/native';
import { Pressable, StyleSheet } from 'react-native';
import { AddSvg } from '@/components/icons/AddSvg';
import { Sheet } from '@/components/overlays/Sheet';
import { QavText } from '@/components/text/QavText';
import { ORDER_DETAILS_CARD_KEY } from '@/foundation/constants/componentTypes';
import { NEW_APPOINTMENT } from '@/foundation/constants/routeNames';
import { setObjectData } from '@/foundation/storage/keyValueStorage';
import { type Navigation, openAnew } from '@/navigation/moves';
import { siteColors } from '@/styles/appColors';

/** Stores the person under `key` and opens a new booking, whose first screen reads it from there (`takeHandOver`). */
export function useStartOrder() {
  const navigation = useNavigation<Navigation>();
  return (key: string, person: object) =>
    openAnew(navigation, NEW_APPOINTMENT, () => setObjectData(key, person));
}

interface StartOrderProps {
  title: string;
  agent: object;
  /** The storage key of each side. */
  keys: { buyer: string; seller: string };
  onClose: (isStarted: boolean) => void;
}

/** Asks whether the agent is the buyer's or the seller's in the new order. */
export function StartOrder({ title, agent, keys, onClose }: StartOrderProps) {
  const startOrder = useStartOrder();
  const start = (key: string) => () => {
    onClose(true);
    startOrder(key, agent);
  };
  return (
    <Sheet title={title} isOpen onClose={() => onClose(false)} share={0.25} fits="atLeast">
      <AddBox label="Buyer's Agent" onPress={start(keys.buyer)} />
      <AddBox label="Seller's Agent" onPress={start(keys.seller)} />
    </Sheet>
  );
}

export const AddBox = ({ label, onPress }: { label: string; onPress: () => void }) => (
  <Pressable role="button" onPress={onPress} style={({ pressed }) => [styles.box, pressed && styles.pressed]}>
    <AddSvg fill={siteColors.blue500} />
    <QavText type={ORDER_DETAILS_CARD_KEY} selectable={false}>
      {label}
    </QavText>
  </Pressable>
);

const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 16,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: siteColors.mediumGrey,
    borderRadius: 8,
  },
  pressed: { backgroundColor: siteColors.lighterBlue },
});
