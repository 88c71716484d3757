import { createContext, type ReactNode, use } from 'react';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

const Insets = createContext<Parameters<typeof SafeAreaInsetsContext>[0]['value']>(null);

/** Stands where the whole window is known, for the overlays that are opened from pages with a smaller place. */
export const WindowInsets = ({ children }: { children: ReactNode }) => (
  <Insets value={use(SafeAreaInsetsContext)}>{children}</Insets>
);

/** Gives an overlay the insets of the window that it covers, whatever its opener's page was told. */
export const WithWindowInsets = ({ children }: { children: ReactNode }) => {
  const own = use(SafeAreaInsetsContext);
  return <SafeAreaInsetsContext value={use(Insets) ?? own}>{children}</SafeAreaInsetsContext>;
};
