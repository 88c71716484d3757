import { type ReactNode, use } from 'react';
import { StyleSheet, View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { useKeyboardHeight } from '@/components/hooks/useKeyboardHeight';
import { InsetsTaken } from './InsetsTaken';

interface ClearOfEdgesProps {
  /** Takes all the height there is, not just what the content needs. */
  fills?: boolean;
  children: ReactNode;
}

/** Keeps a sheet's or page's content clear of the notch and of the system's bars, also of one at the side. */
export function ClearOfEdges({ fills, children }: ClearOfEdgesProps) {
  const { left = 0, right = 0, bottom = 0 } = use(SafeAreaInsetsContext) ?? {};
  const hasKeyboard = useKeyboardHeight() > 0;
  return (
    <View
      style={[
        fills ? styles.filling : styles.fitting,
        { paddingLeft: left, paddingRight: right, paddingBottom: hasKeyboard ? 0 : bottom },
      ]}
    >
      <InsetsTaken edges={['left', 'right', 'bottom']}>{children}</InsetsTaken>
    </View>
  );
}

const styles = StyleSheet.create({ filling: { flex: 1 }, fitting: { flexShrink: 1 } });
