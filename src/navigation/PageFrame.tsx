import { useIsFocused } from '@react-navigation/native';
import type { ReactNode } from 'react';
import { Platform } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { InsetsTaken } from '@/components/display/InsetsTaken';
import { KeyboardRoom } from '@/components/display/KeyboardRoom';
import { siteColors } from '@/styles/appColors';

interface PageFrameProps {
  children: ReactNode;
}

/**
 * Keeps a phone's page clear of the notch, of a system bar at its side and of the keyboard. `RouteStack` puts it around
 * every page under a header. A browser keeps its page clear by itself.
 */
export const PageFrame = ({ children }: PageFrameProps) =>
  Platform.OS === 'web' ? children : <Frame>{children}</Frame>;

function Frame({ children }: PageFrameProps) {
  const { left, right } = useSafeAreaInsets();
  return (
    <KeyboardRoom
      isInFront={useIsFocused()}
      style={{ paddingLeft: left, paddingRight: right, backgroundColor: siteColors.white }}
    >
      <InsetsTaken edges={['left', 'right']}>{children}</InsetsTaken>
    </KeyboardRoom>
  );
}
