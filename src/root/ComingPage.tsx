import { useNavigation } from '@react-navigation/native';
import { StyleSheet } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { QavButton } from '@/components/QavButton';
import { QavText } from '@/components/QavText';
import { BODY_REGULAR, OUTLINE, TITLE } from '@/foundation/componentTypes';
import { LANDING } from '@/foundation/routeNames';
import { siteColors } from '@/styles/appColors';

/** Stands where a page is not there yet. */
export function ComingPage({ title }: { title: string }) {
  const navigation = useNavigation<{ canGoBack(): boolean; goBack(): void; replace(route: string): void }>();
  const leave = () => (navigation.canGoBack() ? navigation.goBack() : navigation.replace(LANDING));
  return (
    <SafeAreaView style={styles.page}>
      <QavText type={TITLE} role="heading" style={styles.text}>
        {title}
      </QavText>
      <QavText type={BODY_REGULAR} style={styles.text}>
        This page comes with a later version of the app.
      </QavText>
      <QavButton type={OUTLINE} onPress={leave}>
        Back
      </QavButton>
    </SafeAreaView>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, justifyContent: 'center', gap: 16, padding: 24, backgroundColor: siteColors.white },
  text: { textAlign: 'center' },
});
