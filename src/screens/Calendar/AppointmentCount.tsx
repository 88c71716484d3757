import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { SmallButton } from '@/components/buttons/SmallButton';
import { Icon } from '@/components/icons/Icon';
import { QavText } from '@/components/text/QavText';
import { SUB_TITLE_SEMI_BOLD } from '@/foundation/constants/componentTypes';
import { renderQuantitativeLabel } from '@/foundation/format/formatters';
import { siteColors } from '@/styles/appColors';

interface AppointmentCountProps {
  count: number;
  onExplain: () => void;
  style?: StyleProp<ViewStyle>;
}

/** How many appointments there are, and a way to learn which of them count. */
export const AppointmentCount = ({ count, onExplain, style }: AppointmentCountProps) => (
  <View style={[styles.row, style]}>
    <QavText type={SUB_TITLE_SEMI_BOLD}>{renderQuantitativeLabel(count, 'Appointment')}</QavText>
    <SmallButton aria-label="What counts" onPress={onExplain}>
      <Icon name="MaterialIcons/info-outline" size={20} color={siteColors.darkGrey} />
    </SmallButton>
  </View>
);

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingVertical: 8,
    paddingHorizontal: 16,
    backgroundColor: siteColors.white,
  },
});
