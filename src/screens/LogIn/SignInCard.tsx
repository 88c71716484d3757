import type { ReactNode } from 'react';
import { Platform, ScrollView, StyleSheet, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { useKeyboardHeight } from '@/components/hooks/useKeyboardHeight';
import { siteColors } from '@/styles/appColors';

/** The white card on grey on which the screens before the log-in stand. The keyboard never covers it. */
export function SignInCard({ children }: { children: ReactNode }) {
  const keyboardHeight = useKeyboardHeight();
  // iOS makes room by itself
  const covered = Platform.OS === 'ios' ? 0 : keyboardHeight;
  return (
    <SafeAreaView style={[styles.page, { paddingBottom: covered }]}>
      <ScrollView
        automaticallyAdjustKeyboardInsets
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={styles.content}
      >
        <View style={styles.card}>{children}</View>
      </ScrollView>
    </SafeAreaView>
  );
}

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
