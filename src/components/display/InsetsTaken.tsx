import { type ReactNode, use } from 'react';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

interface InsetsTakenProps {
  edges: readonly ('left' | 'right' | 'bottom')[];
  children: ReactNode;
}

/**
 * Sets the safe-area insets of these edges to 0 for its children, because a bar, the keyboard or a padding is there.
 */
export function InsetsTaken({ edges, children }: InsetsTakenProps) {
  const insets = use(SafeAreaInsetsContext);
  const rest = insets && { ...insets, ...Object.fromEntries(edges.map((edge) => [edge, 0])) };
  return <SafeAreaInsetsContext value={rest}>{children}</SafeAreaInsetsContext>;
}
