import { useNavigation, useNavigationState } from '@react-navigation/native';
import { StyleSheet } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { QavButton } from '@/components/buttons/QavButton';
import { QavText } from '@/components/text/QavText';
import { BODY_REGULAR, OUTLINE, TITLE } from '@/foundation/constants/componentTypes';
import { siteColors } from '@/styles/appColors';

/** Stands where a page is not there yet. One that lies on others has a way back, in its header or here. */
export function ComingPage({ title, hasHeader = false }: { title: string; hasHeader?: boolean }) {
  const navigation = useNavigation();
  const isOnTop = useNavigationState(({ index }) => index > 0);
  return (
    <SafeAreaView style={styles.page}>
      <QavText type={TITLE} role="heading" style={styles.text}>
        {title}
      </QavText>
      <QavText type={BODY_REGULAR} style={styles.text}>
        This page comes with a later version of the app.
      </QavText>
      {isOnTop && !hasHeader && (
        <QavButton type={OUTLINE} onPress={() => navigation.goBack()}>
          Back
        </QavButton>
      )}
    </SafeAreaView>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, justifyContent: 'center', gap: 16, padding: 24, backgroundColor: siteColors.white },
  text: { textAlign: 'center' },
});
