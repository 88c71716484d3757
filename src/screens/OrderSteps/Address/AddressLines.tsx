import { StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { QavText } from '@/components/text/QavText';
import { BODY_REGULAR, ORDER_DETAILS_CARD_KEY } from '@/foundation/constants/componentTypes';
import { formatAddress } from '@/foundation/format/formatters';
import { siteColors } from '@/styles/appColors';

type AddressLinesProps = Partial<Record<'street' | 'city' | 'state' | 'zip' | 'country', string>>;

/** A pin, the street, and under it the rest of an address. */
export const AddressLines = ({ street, city, state, zip, country }: AddressLinesProps) => (
  <View style={styles.row}>
    <Icon name="MaterialIcons/location-on" color={siteColors.blue500} />
    <View style={styles.lines}>
      <QavText type={ORDER_DETAILS_CARD_KEY} selectable={false}>
        {street}
      </QavText>
      <QavText type={BODY_REGULAR} selectable={false}>
        {[formatAddress('', '', city, zip, state), country].filter(Boolean).join(', ')}
      </QavText>
    </View>
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 8 },
  lines: { flex: 1 },
});
