import { type ReactNode, type Ref, useEffect, useState } from 'react';
import { RefreshControl, ScrollView, type ScrollViewInstance, StyleSheet } from 'react-native';

const INDICATOR_MS = 1000;

/** A list that can be pulled down. Its rows follow the report by themselves, so the pull only shows the indicator. */
export function RefreshedList({ children, ref }: { children: ReactNode; ref?: Ref<ScrollViewInstance> }) {
  const [isRefreshing, setRefreshing] = useState(false);
  useEffect(() => {
    if (!isRefreshing) return;
    const timer = setTimeout(() => setRefreshing(false), INDICATOR_MS);
    return () => clearTimeout(timer);
  }, [isRefreshing]);
  return (
    <ScrollView
      ref={ref}
      // Also holds for the sheets that rows open: the first tap on SAVE must not only close the keyboard.
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={styles.content}
      refreshControl={<RefreshControl refreshing={isRefreshing} onRefresh={() => setRefreshing(true)} />}
    >
      {children}
    </ScrollView>
  );
}

const styles = StyleSheet.create({ content: { flexGrow: 1, paddingBottom: 24 } });
