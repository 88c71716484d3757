import { StyleSheet, View } from 'react-native';
import { QavText } from '@/components/text/QavText';
import { BODY_REGULAR, LABEL_BOLD } from '@/foundation/constants/componentTypes';
import { NOT_APPLICABLE_STRING } from '@/foundation/constants/texts';
import { siteColors } from '@/styles/appColors';

interface TextListWithBulletProps {
  title: string;
  content: readonly string[];
}

export const TextListWithBullet = ({ title, content }: TextListWithBulletProps) => (
  <View style={styles.block}>
    <QavText role="heading" type={LABEL_BOLD}>
      {title}
    </QavText>
    {content.map((line, index) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: two lines may hold the same text
      <View key={index} style={styles.row}>
        <QavText style={styles.bullet}>•</QavText>
        <QavText type={BODY_REGULAR} style={styles.line}>
          {line || NOT_APPLICABLE_STRING}
        </QavText>
      </View>
    ))}
  </View>
);

const styles = StyleSheet.create({
  block: { width: '100%' },
  row: { flexDirection: 'row' },
  bullet: { marginLeft: '5%', marginRight: 8, lineHeight: 24, color: siteColors.black },
  line: { flex: 1, color: siteColors.black },
});
