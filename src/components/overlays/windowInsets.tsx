import { createContext, type ReactNode, use } from 'react';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

const Insets = createContext<Parameters<typeof SafeAreaInsetsContext>[0]['value']>(null);

/** Rendered at the root: passes the insets of the whole window to `WithWindowInsets`. */
export const WindowInsets = ({ children }: { children: ReactNode }) => (
  <Insets value={use(SafeAreaInsetsContext)}>{children}</Insets>
);

/**
 * Gives an overlay the insets of the whole window. Those of the page that opened it may be reduced by `InsetsTaken`.
 */
export const WithWindowInsets = ({ children }: { children: ReactNode }) => {
  const own = use(SafeAreaInsetsContext);
  return <SafeAreaInsetsContext value={use(Insets) ?? own}>{children}</SafeAreaInsetsContext>;
};
