/*
 * Shows the report's colour indicators as a list to tick and hands the resulting guids to the
 * caller. The ticks are not stored: each render derives them by replaying the user's taps over
 * `assigned`. Nothing is saved while tapping; DONE and closing both run `done`, which does that at
 * the end.
 */
import { useIsFocused } from '@react-navigation/native';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { PlainText } from '@/components/text/PlainText';
import { Theme } from '../../Assets/theme';
import { live } from '../../document/find';
import { useReportNavigation } from '../../navigation/hooks';
import { useDocument } from '../../store/hooks';
import { PlainColorButton } from '../buttons/buttons';
import { Touchable } from '../buttons/Touchable';
import { DropItem } from '../inputs/DropItem';
import { CustomModal } from '../modals/CustomModal';
import { NoData } from '../text/NoData';

interface AddColorIndicatorProps {
  /** The guids that the category or line has now. */
  assigned: readonly string[];
  /** Called by DONE and by closing, when a tap has changed them. */
  onSave: (guids: string[]) => void;
  /**
   * Called after `onSave`, and also when there was nothing to save.
   */
  onClose: () => void;
}

/** Assigns colour indicators. During "Edit list" it stays mounted and hidden, and so keeps its ticks. */
export function AddColorIndicator({ assigned, onSave, onClose }: AddColorIndicatorProps) {
  const navigation = useReportNavigation();
  // False while another screen lies on top, which hides the modal without unmounting it, so `taps`
  // survives.
  const isFocused = useIsFocused();
  const flags = useDocument((report) => live(report.inspectorFlagList));
  // The taps, not the list: a colleague's indicator that arrives meanwhile stays.
  const [taps, setTaps] = useState<{ guid: string; isOn: boolean }[]>([]);
  // Each tap first removes its guid and then appends it if it was switched on, so no tapped guid
  // appears twice. With a and b assigned, the taps a off, c on, a on give b, then b c, then b c a.
  // An assigned guid that has no row in the list stays in the result.
  const chosen = taps.reduce(
    (guids, { guid, isOn }) => [...guids.filter((other) => other !== guid), ...(isOn ? [guid] : [])],
    [...assigned],
  );
  const done = () => {
    // Compares order as well as members. If a is the only guid, switching it off and on leads back
    // to a, and nothing is saved.
    if (chosen.join() !== assigned.join()) onSave(chosen);
    onClose();
  };
  // A tap records the opposite of what its row shows. "Edit list" only navigates: it calls neither
  // `onSave` nor `onClose`, so the pending taps wait for the user's return.
  return (
    <CustomModal
      isVisible={isFocused}
      title="Color Indicator"
      onClose={done}
      footer={<PlainColorButton name="DONE" onItemClick={done} />}
    >
      <PlainText style={styles.hint}>Set who is responsible for what. </PlainText>
      {flags.length === 0 && <NoData textValue="No items available" />}
      {flags.map(({ guid, name, color_code }) => (
        <DropItem
          key={guid}
          selectedItem={chosen.includes(guid)}
          onClickSelectedItem={() => setTaps([...taps, { guid, isOn: !chosen.includes(guid) }])}
          customStyle={styles.row}
          item={
            <View style={styles.flag}>
              <View style={[styles.circle, { backgroundColor: color_code }]} />
              <PlainText numberOfLines={1} style={styles.name}>
                {name}
              </PlainText>
            </View>
          }
        />
      ))}
      <Touchable
        onPress={() => navigation.navigate('ColorIndicator')}
        style={[styles.row, styles.flag, styles.edit]}
      >
        <Icon name="MaterialCommunityIcons/pencil-outline" size={18} color={Theme.SECONDARY_BLUE} />
        <PlainText style={[styles.name, styles.link]}>Edit list</PlainText>
      </Touchable>
    </CustomModal>
  );
}

/**
 * A radius of 9 is half of 18 and makes the circle round. `flex: 1` gives the name the rest of the
 * row, so that a long one is cut off there.
 */
const styles = StyleSheet.create({
  hint: { marginHorizontal: 16, marginBottom: 10, fontSize: 15, color: Theme.PRIMARY_GREY },
  row: { marginHorizontal: 16 },
  flag: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  circle: { width: 18, height: 18, borderRadius: 9, borderWidth: 1, borderColor: Theme.BLACK_80 },
  name: { flex: 1, fontSize: 17, color: Theme.DARKEST_GREY },
  edit: {
    minHeight: 46,
    marginVertical: 6,
    paddingHorizontal: 14,
    borderWidth: 1,
    borderRadius: 9,
    borderColor: Theme.LIGHT_GREY,
  },
  link: { color: Theme.SECONDARY_BLUE },
});
