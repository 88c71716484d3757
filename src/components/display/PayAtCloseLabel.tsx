import { StyleSheet, View } from 'react-native';
import { PlainText } from '@/components/text/PlainText';
import { siteColors } from '@/styles/appColors';
import { fontNames } from '@/styles/fontNames';

const letters = 'PAC';

/** The small badge beside whatever is paid at the closing. */
export const PayAtCloseLabel = () => (
  <View aria-hidden style={styles.badge}>
    <PlainText selectable={false} style={styles.text}>
      {letters}
    </PlainText>
  </View>
);

const styles = StyleSheet.create({
  badge: {
    alignSelf: 'center',
    marginLeft: 5,
    paddingHorizontal: 6,
    borderRadius: 4,
    backgroundColor: siteColors.green900,
  },
  text: {
    color: siteColors.white,
    fontFamily: fontNames.bold,
    fontSize: 10,
    fontWeight: 'bold',
    lineHeight: 16,
  },
});
