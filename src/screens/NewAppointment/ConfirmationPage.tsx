import { ScrollView, StyleSheet, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { QavButton } from '@/components/buttons/QavButton';
import { Icon } from '@/components/icons/Icon';
import { QavText } from '@/components/text/QavText';
import { LINK, ORDER_DETAILS_CARD_VALUE, SOLID, TITLE } from '@/foundation/constants/componentTypes';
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
      <QavButton type={SOLID} onPress={onCalendar} buttonStyle={styles.button}>
        GO TO CALENDAR
      </QavButton>
      {link && (
        <QavButton type={LINK} onPress={link.onPress} buttonStyle={styles.button}>
          {link.label}
        </QavButton>
      )}
    </View>
  </SafeAreaView>
);

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: siteColors.white },
  message: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', gap: 16, padding: 24 },
  text: { maxWidth: 480, textAlign: 'center' },
  buttons: { gap: 8, padding: 16 },
  button: { width: '100%', maxWidth: 480, alignSelf: 'center' },
});
