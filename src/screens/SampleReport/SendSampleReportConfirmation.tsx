import { useNavigation } from '@react-navigation/native';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { QavButton } from '@/components/buttons/QavButton';
import { Icon } from '@/components/icons/Icon';
import { QavText } from '@/components/text/QavText';
import { LINK, SUB_TITLE_REGULAR, SUB_TITLE_SEMI_BOLD } from '@/foundation/constants/componentTypes';
import { type Navigation, startAfresh } from '@/navigation/moves';
import { useSendSampleReport } from '@/store/selectors';
import { siteColors } from '@/styles/appColors';

/** The last step: to whom the report was sent. */
export function SendSampleReportConfirmation() {
  const navigation = useNavigation<Navigation>();
  const { bottom } = useSafeAreaInsets();
  const { emails = '' } = useSendSampleReport().SEND_SAMPLE_REPORT_EMAIL;
  return (
    <View style={[styles.page, { paddingBottom: 24 + bottom }]}>
      <ScrollView contentContainerStyle={styles.content}>
        <Icon name="MaterialIcons/check-circle" size={64} color={siteColors.mediumGreen} />
        <QavText role="heading" type={SUB_TITLE_SEMI_BOLD}>
          Sample report sent to:
        </QavText>
        <QavText type={SUB_TITLE_REGULAR} style={styles.addresses}>
          {emails.split(',').join('\n')}
        </QavText>
      </ScrollView>
      <QavButton type={LINK} onPress={() => startAfresh(navigation)}>
        GO HOME
      </QavButton>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: siteColors.white },
  content: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', gap: 16, padding: 24 },
  addresses: { textAlign: 'center' },
});
