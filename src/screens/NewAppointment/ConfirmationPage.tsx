import { ScrollView, StyleSheet, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { WideButton } from '@/components/buttons/WideButton';
import { Icon } from '@/components/icons/Icon';
import { QavText } from '@/components/text/QavText';
import { LINK, ORDER_DETAILS_CARD_VALUE, TITLE } from '@/foundation/constants/componentTypes';
import { siteColors } from '@/styles/appColors';

interface ConfirmationPageProps {
  headline: string;
  text?: string;
  onCalendar: () => void;
  /** The way to what was booked. */
  link?: { label: string; onPress: () => void };
}

/** The last page of a flow that has booked something. */
export const ConfirmationPage = ({ headline, text, onCalendar, link }: ConfirmationPageProps) => (
  <SafeAreaView edges={['bottom']} style={styles.page}>
    <ScrollView contentContainerStyle={styles.message}>
      <Icon name="MaterialIcons/check-circle" size={88} color={siteColors.qavGreen} />
      <QavText role="heading" type={TITLE} style={styles.text}>
        {headline}
      </QavText>
      {text ? (
        <QavText type={ORDER_DETAILS_CARD_VALUE} style={styles.text}>
          {text}
        </QavText>
      ) : null}
    </ScrollView>
    <View style={styles.buttons}>
      <WideButton text="GO TO CALENDAR" onPress={onCalendar} buttonStyle={styles.button} />
      {link && (
        <WideButton text={link.label} type={LINK} onPress={link.onPress} buttonStyle={styles.button} />
      )}
    </View>
  </SafeAreaView>
);

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: siteColors.white },
  message: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', gap: 16, padding: 24 },
  text: { maxWidth: 480, textAlign: 'center' },
  buttons: { gap: 8, padding: 16 },
  button: { maxWidth: 480, alignSelf: 'center' },
});
