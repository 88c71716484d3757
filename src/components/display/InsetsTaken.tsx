import { type ReactNode, use } from 'react';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

interface InsetsTakenProps {
  edges: readonly ('left' | 'right' | 'bottom')[];
  children: ReactNode;
}

/** Tells what lies inside that these edges of the window are not its own: a bar, the keyboard or a padding is there. */
export function InsetsTaken({ edges, children }: InsetsTakenProps) {
  const insets = use(SafeAreaInsetsContext);
  const rest = insets && { ...insets, ...Object.fromEntries(edges.map((edge) => [edge, 0])) };
  return <SafeAreaInsetsContext value={rest}>{children}</SafeAreaInsetsContext>;
}
