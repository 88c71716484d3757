import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { KeyboardRoom } from '@/components/display/KeyboardRoom';
import { FormScroll } from '@/components/inputs/FormScroll';
import { siteColors } from '@/styles/appColors';

/** The white card on grey on which the screens before the log-in stand. The keyboard never covers it. */
export const SignInCard = ({ children }: { children: ReactNode }) => (
  <SafeAreaView style={styles.page}>
    <KeyboardRoom>
      <FormScroll contentContainerStyle={styles.content}>
        <View style={styles.card}>{children}</View>
      </FormScroll>
    </KeyboardRoom>
  </SafeAreaView>
);

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: siteColors.lightGreyF7 },
  // not centred: the fields must not move when an error appears below them
  content: { alignItems: 'center', padding: 16, paddingTop: '10%' },
  card: {
    width: '100%',
    maxWidth: 460,
    padding: 24,
    gap: 16,
    borderRadius: 10,
    backgroundColor: siteColors.white,
  },
});
